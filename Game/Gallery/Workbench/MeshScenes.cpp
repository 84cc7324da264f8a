#include "Game/Gallery/Workbench/MeshScenes.h"

#include "Engine/Scene/Camera.h"
#include "Modules/Graphics/Optimizer/OptimizedImage.h"
#include "Modules/Graphics/Optimizer/OptimizedSpriteRenderer.h"
#include "Modules/Graphics/Recolouring/LutRenderer.h"

namespace Game::Gallery::inline Workbench {

using namespace Engine;
using namespace Velmora::Graphics;

namespace {

std::shared_ptr<SpriteGridAtlas> CutIntoGrid(const Drawing::Sprite& whole, int32_t columns, int32_t rows) {
    auto atlas = std::make_shared<SpriteGridAtlas>();
    atlas->sourceSize = whole.source.Size();
    atlas->pixelsPerUnit = whole.pixelsPerUnit;
    const Vector2 cell{whole.source.width / static_cast<float>(columns), whole.source.height / static_cast<float>(rows)};
    for (int32_t y = 0; y < rows; ++y) {
        for (int32_t x = 0; x < columns; ++x) {
            SpriteGridAtlasEntry entry{.cellX = x, .cellY = y};
            entry.pixelRect = {static_cast<float>(x) * cell.x, static_cast<float>(y) * cell.y, cell.x, cell.y};
            entry.sprite = {.texture = whole.texture, .source = entry.pixelRect, .pixelsPerUnit = whole.pixelsPerUnit};
            entry.sprite.source.x += whole.source.x;
            entry.sprite.source.y = whole.source.y + whole.source.height - entry.pixelRect.Top();
            atlas->entries.push_back(std::move(entry));
        }
    }
    return atlas;
}

Object& SetWideTable(Application& application) {
    auto& table = application.templates.Create("Gallery/Table", application.world.Root(), {{"size", "960"}});
    application.SetCamera(table.Find("Camera")->Get<Camera>());
    table.Find("Ground")->SetScale(72);
    return table;
}

// A lookup texture with a row of colours for each season.
std::shared_ptr<Drawing::Texture> PaintSeasons() {
    constexpr const char* colors[] = {"0 #8A3B62, 0.6 #FFB3CF, 1 #FFF3F8", "0 #1F5A2E, 0.6 #7CCB52, 1 #F4FFD0",
                                      "0 #7A2413, 0.6 #F58A2E, 1 #FFE7B0", "0 #5C7FB8, 0.6 #E6F1FC, 1 #FFFFFF"};
    std::vector<Gradient> seasons(std::size(colors));
    for (size_t i = 0; i < seasons.size(); ++i) FromText(colors[i], seasons[i]);
    return std::make_shared<Drawing::Texture>(PaintRamps(seasons), Drawing::Mipmaps::No);
}

void SetSeasons(Object& screen, const Drawing::Texture& seasons) {
    screen.ForEach<LutRenderer>([&](LutRenderer& season) { season.SetLut(seasons); });
}

Scene LookupScene() {
    return {"Gallery/Meshes/Lookup", [](Application& application) -> std::shared_ptr<void> {
                auto seasons = PaintSeasons();
                SetSeasons(application.templates.Create("Gallery/Meshes/Lookup", SetWideTable(application)), *seasons);
                return seasons;
            }};
}

Scene VillageScene() {
    return {"Gallery/Meshes/Village", [](Application& application) -> std::shared_ptr<void> {
                auto seasons = PaintSeasons();
                auto land = CutIntoGrid(*application.sprites.FindSprite("village-ground"), 6, 6);
                Object& village = application.templates.Create("Gallery/Meshes/Village", SetWideTable(application));
                SetSeasons(village, *seasons);
                village.GetInChildren<OptimizedSpriteRenderer>()->SetAtlas(land.get());
                return std::make_shared<std::pair<decltype(seasons), decltype(land)>>(seasons, land);
            }};
}

Scene PiecesScene() {
    return {"Gallery/Meshes/Pieces", [](Application& application) -> std::shared_ptr<void> {
                Object& table = SetWideTable(application);
                const Drawing::Sprite& ground = *application.sprites.FindSprite("village-ground");
                auto whole = CutIntoGrid(ground, 6, 6);
                auto holes = CutIntoGrid(ground, 6, 6);
                std::erase_if(holes->entries, [](const auto& entry) { return (entry.cellX + entry.cellY) % 3 == 0; });
                const auto show = [&](const SpriteGridAtlas& atlas, Vector2 position, bool flipX) {
                    Object& picture = application.templates.Create("Gallery/Meshes/Pieces", table);
                    picture.SetPosition(position);
                    auto& renderer = *picture.Get<OptimizedSpriteRenderer>();
                    renderer.SetAtlas(&atlas);
                    renderer.SetFlipX(flipX);
                };
                show(*whole, {0, 440}, false);
                show(*holes, {-260, -440}, false);
                show(*holes, {260, -440}, true);
                return std::make_shared<std::pair<decltype(whole), decltype(holes)>>(whole, holes);
            }};
}

Scene PiecesOfTheInterfaceScene() {
    return {"Gallery/Meshes/Images", [](Application& application) -> std::shared_ptr<void> {
                auto& screen = application.templates.Create("Gallery/Meshes/Images", application.world.Root());
                const Drawing::Sprite& panel = *application.sprites.FindSprite("dig-goal");
                auto atlas = CutIntoGrid(panel, 3, 3);
                // The pieces include the panel's shadow, so the shadow's width is added to each border. `trimmed` holds
                // this width as a negative number.
                const Insets &border = panel.border, &shadow = panel.trimmed;
                atlas->border = {border.left - shadow.left, border.bottom - shadow.bottom, border.right - shadow.right,
                                 border.top - shadow.top};
                atlas->pixelsPerUnit = 100;
                screen.ForEach<OptimizedImage>([&](OptimizedImage& image) { image.SetAtlas(atlas.get()); });
                return atlas;
            }};
}

}

std::vector<Scene> MeshScenes() { return {LookupScene(), PiecesScene(), PiecesOfTheInterfaceScene(), VillageScene()}; }

}
