#include <random>

#include "Engine/Drawing/Window.h"
#include "Engine/Scene/Camera.h"
#include "Modules/Graphics/CustomSpriteRenderer.h"
#include "Modules/Graphics/Recolouring/GradientRender.h"
#include "Modules/Graphics/Recolouring/LutRenderer.h"
#include "Modules/Graphics/SpriteShape/BakeSpriteShape.h"
#include "Tests/Modules/Graphics/GraphicsTest.h"

namespace Velmora::Graphics {
namespace {

TEST_F(GraphicsTest, MeshesCanBeDrawnWhileObjectsAndTexturesChange) {
    std::mt19937 random(7);
    const auto pick = [&](size_t count) { return static_cast<size_t>(random() % count); };
    Engine::Drawing::Window window{{.title = "Test", .width = 64, .height = 64, .display = Engine::Drawing::Display::None}};
    Engine::Drawing::Painter painter(window);
    auto& camera = world.Root().AddChild("camera").Add<Engine::Camera>();
    camera.SetScreen({64, 64});
    size_t drawn = 0;

    const char* const names[] = {"grass", "fence", "coat", ""};
    const char* const lines[] = {"0 0, 4 0, 4 3, 0 3", "open 0 0, 8 0",     "3 3", "0 0, 0 0, 0 0", "",
                                 "0 0, nan 0, 10 10",  "0 0, 4 4, 4 0, 0 4"};
    std::unique_ptr<Engine::Drawing::Texture> pages[3];
    std::vector<Engine::Handle<Engine::Object>> objects;
    std::vector<Engine::Subscription> subscriptions;
    const auto change = [&](Engine::Object& object) {
        if (auto* sprite = object.Get<CustomSpriteRenderer>()) {
            sprite->SetSprite(names[pick(4)]);
            sprite->SetFlipX(pick(2) == 0);
        }
        if (auto* shape = object.Get<SpriteShapeController>()) {
            FromText(lines[pick(std::size(lines))], shape->spline);
            shape->fill = names[pick(4)];
            shape->edge = names[pick(4)];
            shape->AfterLoad();
        }
        if (auto* baked = object.Get<BakeSpriteShape>()) baked->Rebake();
        if (auto* colors = object.Get<LutRenderer>()) colors->SetLut(pages[pick(3)].get());
        if (auto* colors = object.Get<GradientRender>()) colors->SetGradient({.colorKeys = {}});
        for (const auto& component : object.Components()) {
            if (pick(8) == 0) component->SetEnabled(!component->IsEnabled());
        }
    };
    for (int step = 0; step < 3000; ++step) {
        if (pick(10) == 0) {
            const size_t i = pick(3);
            sprites.erase(names[i]);
            pages[i].reset();
            if (pick(3) > 0) {
                pages[i] = std::make_unique<Engine::Drawing::Texture>(Engine::Drawing::Image(64, 64));
                sprites[names[i]] = {.texture = pages[i].get(), .source = {0, 0, 16, 16}, .pixelsPerUnit = 10};
            }
            atlasesChanged.Fire();
        }
        if (objects.size() < 100) {
            Engine::Object& object = world.Root().AddChild("object");
            if (pick(2) == 0) object.Add<GradientRender>(graphics);
            if (pick(2) == 0) {
                object.Add<CustomSpriteRenderer>(scene, graphics).material = pick(2) ? "Gradient" : "Lookup";
            } else {
                if (pick(2) == 0) object.Add<SpriteShapeRenderer>(scene);
                object.Add<SpriteShapeController>(scene, graphics);
                object.Add<BakeSpriteShape>(scene, graphics).material = pick(2) ? "Gradient" : "Lookup";
            }
            if (pick(2) == 0) object.Add<LutRenderer>(graphics);
            subscriptions.push_back(object.Get<IPatchableMeshRenderer>()->MeshRebuilt.Subscribe([&](Mesh&) {
                if (pick(50) == 0) object.Destroy();
            }));
            objects.emplace_back(object);
        }
        const size_t i = pick(objects.size());
        if (auto* object = objects[i].Get()) {
            if (pick(5) == 0) object->SetActive(!object->IsActiveSelf());
            change(*object);
        }
        if (pick(20) == 0 && objects[i]) objects[i]->Destroy();
        if (!objects[i]) objects.erase(objects.begin() + static_cast<std::ptrdiff_t>(i));
        if (step % 10 > 0) continue;
        world.FreeDestroyedObjects();
        painter.Begin();
        scene.Draw(painter, camera);
        painter.End();
        drawn += painter.DrawCalls();
    }
    EXPECT_GT(drawn, 300u);
    // A component does not repeat its warning every time its mesh is rebuilt.
    EXPECT_LT(warnings.size(), subscriptions.size() * 2);
}

}
}
