#include "Game/Gallery/Scenes/IsometricScenes.h"

#include <numbers>

#include "Engine/Drawing/Painter.h"
#include "Engine/Movement/Properties.h"
#include "Engine/Scene/Camera.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Game/Gallery/Scenes/IsometricModels.h"
#include "Modules/Graphics/MeshRenderer.h"
#include "Modules/Isometric/Floor/IsoNineSliceRenderer.h"
#include "Modules/Isometric/Floor/IsoWorld.h"
#include "Modules/Isometric/Models/IsoCubeLight.h"

namespace Game::Gallery::inline Scenes {

using namespace Engine;
using namespace Velmora::Isometric;

namespace {

using Parameters = Templates::Parameters;

std::string Box(float u, float v) {
    const std::string x = std::to_string(u / 2), y = std::to_string(v / 2);
    return x + " " + y + ", " + x + " -" + y + ", -" + x + " -" + y + ", -" + x + " " + y;
}

class FloorGrid : public SceneRenderer {
public:
    using SceneRenderer::SceneRenderer;

    void Draw(Drawing::Painter& painter) override {
        const auto& world = *Owner().GetInParents<IsoWorld>();
        if (!world.drawGrid) return;
        const Vector2 size{world.gridStep * static_cast<float>(world.gridCellsU),
                           world.gridStep * static_cast<float>(world.gridCellsV)};
        const auto line = [&](Vector2 from, Vector2 to) {
            const Vector2 a = world.FloorToWorld(from), b = world.FloorToWorld(to), thick{0, 0.02f};
            const Drawing::MeshVertex corners[] = {{a, {}, world.gridColor},
                                                   {b, {}, world.gridColor},
                                                   {b + thick, {}, world.gridColor},
                                                   {a + thick, {}, world.gridColor}};
            constexpr uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
            painter.Draw(corners, triangles, Owner().WorldMatrix(), {});
        };
        for (float u = 0; u <= size.x + 1e-3f; u += world.gridStep) line({u, 0}, {u, size.y});
        for (float v = 0; v <= size.y + 1e-3f; v += world.gridStep) line({0, v}, {size.x, v});
    }
};

// A square piece of land in the sky. The corner that is lowest on the screen has the floor position (0, 0).
class Land {
public:
    Land(Application& application, float size)
        : m_application(application), m_floor(application.templates.Create("Isometric/Floor", application.world.Root())),
          m_world(*m_floor.Find("World")), m_camera(*m_floor.Find("Camera")->Get<Camera>()),
          m_halfWidth(Place({size + 0.5f, 0}).x) {
        m_world.SetPosition(-Place({size / 2, size / 2}));
        application.SetCamera(m_camera);
        LookAtAll();
    }

    void LookAtAll() const { m_camera.size = std::max(m_halfWidth / m_camera.Aspect(), m_halfWidth * 0.75f); }
    void SetSky(Color color) const { m_camera.background = color; }

    Vector2 Place(Vector2 floor) const { return m_world.Get<IsoWorld>()->FloorToWorld(floor); }

    Object& Put(const std::string& thing, Vector2 place, const Parameters& parameters = {}, const char* where = "Things") {
        Object& object = m_application.templates.Create("Isometric/" + thing, *m_world.Find(where), parameters);
        object.SetPosition(Place(place));
        return object;
    }

    Object& Lay(const std::string& ground, Vector2 place, const Parameters& parameters = {}) {
        return Put(ground, place, parameters, "Ground");
    }

    Object& PutModel(Velmora::Graphics::Mesh mesh, Vector2 place, const std::string& ground, const char* shadow = "") {
        Object& model = Put("Model", place, {{"points", ground}, {"shadow", shadow}});
        model.Find("Model")->Get<Velmora::Graphics::MeshRenderer>()->mesh = std::move(mesh);
        return model;
    }
    Object& PutCart(Vector2 place) { return PutModel(CartModel(), place, Box(0.98f, 0.46f), "iso-shadow"); }

    // Returns the sails.
    Object& PutMill(Vector2 place) {
        PutModel(WindmillModel(), place, Box(1.4f, 1.4f));
        Object& sails = *PutModel(SailsModel(), place - Vector2{0.65f, 0}, Box(0.1f, 1.6f)).Find("Model");
        sails.SetPosition(Vector2{0, 1.6f});
        return sails;
    }

    void PutClouds() {
        constexpr Vector2 places[] = {{-3.6f, 7.4f}, {3.2f, 9}, {4.4f, -6.4f}, {-4, -8.2f}, {0.4f, -9.6f}};
        for (const Vector2 place : places) {
            Object& cloud = m_floor.AddChild("Cloud");
            cloud.SetPosition(place);
            cloud.SetScale(0.7f + std::abs(place.x) * 0.12f);
            auto& picture = cloud.Add<SpriteRenderer>(m_application.scene);
            picture.SetLayer("Background");
            picture.order = -1;
            picture.SetSprite("iso-cloud");
            m_application.tweens.To(PositionOf(cloud), Vector3(place + Vector2{0.9f, 0}), 6 + place.x)
                .Eased(Ease::InOutSine)
                .Looped(Forever, Loop::Yoyo);
        }
    }

    Object& World() const { return m_world; }
    Application& Program() const { return m_application; }

private:
    Application& m_application;
    Object& m_floor;
    Object& m_world;
    Camera& m_camera;
    float m_halfWidth;
};

struct OnTheWay {
    Vector2 place;
    float degrees;
};

// Position and direction after `distance` along the edges of a square, with round corners and always turning left. Two
// opposite corners of the square are the floor positions (`from`, `from`) and (`to`, `to`).
OnTheWay AroundTheBlock(float from, float to, float distance) {
    constexpr float Corner = 0.45f, Quarter = std::numbers::pi_v<float> / 2;
    const float side = to - from - 2 * Corner, part = side + Corner * Quarter;
    const float sides = std::floor(distance / part), rest = distance - sides * part;
    const float angle = std::max(0.0f, rest - side) / Corner;
    const Vector2 middle{(from + to) / 2, (from + to) / 2};
    Vector2 place =
        Vector2{from + Corner + std::min(rest, side) + Corner * std::sin(angle), from + Corner * (1 - std::cos(angle))} -
        middle;
    for (float i = 0; i < sides; ++i) place = {-place.y, place.x};
    return {middle + place, (angle + Quarter * sides) * 180 / std::numbers::pi_v<float>};
}

// Calls `function` in every frame with the seconds since the start, until the returned object is destroyed. Also
// adjusts the camera, because the size of the window may change.
std::shared_ptr<void> EveryFrame(const Land& land, std::function<void(float)> function) {
    Frame& frame = land.Program().frame;
    return std::make_shared<Subscription>(
        frame.OnPhase(FramePhase::Update, [land, &frame, start = frame.Time(), function = std::move(function)] {
            land.LookAtAll();
            function(static_cast<float>(frame.Time() - start));
        }));
}

std::shared_ptr<void> ShowVillage(Application& application) {
    Land land(application, 7.4f);
    land.PutClouds();
    land.Lay("Lawn", {}, {{"sizeU", "7.4"}, {"sizeV", "7.4"}});
    // A square of cobbles with a smaller lawn on top of it makes a road around the lawn.
    land.Lay("Way", {1.45f, 1.45f}, {{"sizeU", "4.5"}, {"sizeV", "4.5"}});
    land.Lay("Way", {2.35f, 2.35f},
             {{"sizeU", "2.7"}, {"sizeV", "2.7"}, {"ground", "iso-lawn-1, iso-lawn-2"}, {"order", "2"}});

    land.Put("Thing", {3.7f, 3.7f}, {{"sprite", "iso-school"}, {"points", Box(1.87f, 2.15f)}});
    auto& bakery =
        land.Put("Thing", {6.65f, 3.6f}, {{"sprite", "iso-bakery"}, {"points", Box(1.2f, 1.93f)}, {"scale", "0.78"}});
    Object& sign = bakery.Find("Seen")->AddChild("Sign");
    sign.SetPosition(Vector2{-0.55f, 1.02f});
    sign.SetScale(0.72f);
    auto& pretzel = sign.Add<SpriteRenderer>(application.scene);
    pretzel.order = 1;
    pretzel.SetSprite("iso-pretzel");
    land.Put("Thing", {3.4f, 6.7f}, {{"sprite", "iso-house"}, {"points", Box(1.3f, 1.3f)}, {"scale", "0.76"}});
    land.Put("Thing", {0.7f, 3.4f}, {{"sprite", "iso-well"}, {"points", Box(0.9f, 0.9f)}, {"raised", "0.5"}});
    const struct {
        const char* sprite;
        Vector2 place;
        const char* raised;
    } small[] = {
        {"iso-tree", {6.9f, 6.9f}, "0.68"},  {"iso-tree", {6.9f, 1.9f}, "0.68"},     {"iso-tree", {1.6f, 6.9f}, "0.68"},
        {"iso-pine", {5.3f, 6.8f}, "0.5"},   {"iso-pine", {0.6f, 5.7f}, "0.5"},      {"iso-pine", {0.6f, 1.5f}, "0.5"},
        {"iso-pine", {5.8f, 0.5f}, "0.5"},   {"iso-lamp", {1.2f, 1.2f}, "0.78"},     {"iso-lamp", {6.15f, 1.2f}, "0.78"},
        {"iso-lamp", {1.2f, 6.15f}, "0.78"}, {"iso-tulip", {2.6f, 0.7f}, "0.2"},     {"iso-sunflower", {3.0f, 0.9f}, "0.2"},
        {"iso-tulip", {3.4f, 0.6f}, "0.2"},  {"iso-sunflower", {0.8f, 2.3f}, "0.2"}, {"iso-cat", {4.5f, 0.8f}, "0.26"},
        {"iso-chick", {0.8f, 4.5f}, "0.26"}, {"iso-duck", {0.4f, 4.9f}, "0.26"},
    };
    for (const auto& thing : small) {
        land.Put("Thing", thing.place, {{"sprite", thing.sprite}, {"raised", thing.raised}, {"points", Box(0.3f, 0.3f)}});
    }

    // Two small islands beside the village.
    land.Lay("Lawn", {11.2f, 7.2f}, {{"sizeU", "2.3"}, {"sizeV", "2.3"}});
    Object& sails = land.PutMill({12.4f, 8.4f});
    land.Lay("Lawn", {-5.2f, -0.9f}, {{"sizeU", "2.2"}, {"sizeV", "2.2"}, {"seed", "2"}});
    land.Put("Thing", {-3.8f, 0.5f}, {{"sprite", "iso-tree"}, {"raised", "0.68"}});
    land.Put("Thing", {-4.4f, -0.3f}, {{"sprite", "iso-crate"}, {"points", Box(0.8f, 0.8f)}, {"height", "0.5"}});
    land.Put("Thing", {-4.4f, -0.3f}, {{"sprite", "iso-cat"}, {"raised", "0.26"}, {"points", Box(0.3f, 0.3f)}});

    Object& cart = land.PutCart({});
    return EveryFrame(land, [land, &cart, &sails](float seconds) {
        sails.SetRotation({0, 0, seconds * 40});
        constexpr float Round = 4 * (3.6f - 0.9f) + 0.9f * std::numbers::pi_v<float>;
        const auto [place, degrees] = AroundTheBlock(1.9f, 5.5f, std::fmod(seconds * 1.5f, Round));
        cart.SetPosition(land.Place(place));
        cart.SetRotation({0, degrees, 0});
    });
}

std::shared_ptr<void> ShowSorting(Application& application) {
    Land land(application, 5);
    land.PutClouds();
    land.Lay("Lawn", {}, {{"sizeU", "5"}, {"sizeV", "5"}});
    for (int i = 0; i < 9; ++i) {
        const Vector2 place{1 + static_cast<float>(i % 3) * 1.5f, 1 + static_cast<float>(i / 3) * 1.5f};
        const bool isPine = i % 2;
        land.Put("Thing", place, {{"sprite", isPine ? "iso-pine" : "iso-tree"}, {"raised", isPine ? "0.5" : "0.68"}});
    }
    Object& duck = land.Put("Thing", {}, {{"sprite", "iso-duck"}, {"raised", "0.26"}, {"points", Box(0.3f, 0.2f)}});
    return EveryFrame(land, [land, &duck](float seconds) {
        const float angle = seconds * 0.7f;
        const Vector2 place{2.5f + 1.9f * std::sin(angle), 2.5f + 1.9f * std::sin(2 * angle)};
        const bool goesLeft = std::cos(angle) < 2 * std::cos(2 * angle);
        duck.SetPosition(land.Place(place));
        duck.Find("Seen")->SetScale({goesLeft ? 1.0f : -1.0f, 1, 1});
    });
}

std::shared_ptr<void> ShowStage(Application& application) {
    Land land(application, 4.6f);
    land.PutClouds();
    land.Lay("Lawn", {}, {{"sizeU", "4.6"}, {"sizeV", "4.6"}, {"seed", "2"}});
    land.Put("Thing", {2.3f, 2.6f}, {{"sprite", "iso-stage"}, {"points", Box(2, 2)}, {"height", "0.4"}});
    land.Put("Thing", {2.7f, 2.6f}, {{"sprite", "iso-crate"}, {"points", Box(0.8f, 0.8f)}, {"height", "0.5"}});
    land.Put("Thing", {1.7f, 3.2f}, {{"sprite", "iso-balloon"}, {"raised", "0.5"}});
    land.Put("Thing", {4, 4}, {{"sprite", "iso-tree"}, {"raised", "0.68"}});
    land.Put("Thing", {0.7f, 3.8f}, {{"sprite", "iso-lamp"}, {"raised", "0.78"}});
    Object& cat =
        land.Put("Thing", {}, {{"sprite", "iso-cat"}, {"raised", "0.36"}, {"scale", "1.4"}, {"points", Box(0.1f, 0.1f)}});
    return EveryFrame(land, [land, &cat](float seconds) {
        const float way = std::fmod(seconds, 8.0f) / 4;
        const float along = way < 1 ? way : 2 - way;
        cat.SetPosition(land.Place({0.5f + 3.7f * along, 2.6f}));
        cat.Find("Seen")->SetScale({way < 1 ? -1.0f : 1.0f, 1, 1});
    });
}

std::shared_ptr<void> ShowFloors(Application& application) {
    Land land(application, 5);
    land.PutClouds();
    auto& world = *land.World().Get<IsoWorld>();
    world.drawGrid = true;
    world.gridCellsU = world.gridCellsV = 5;
    world.gridColor = {1, 1, 1, 0.5f};
    auto& grid = land.World().AddChild("Grid").Add<FloorGrid>(application.scene);
    grid.SetLayer("Effects");
    auto& lawn = *land.Lay("Lawn", {}).Get<IsoNineSliceRenderer>();
    auto& way = *land.Lay("Way", {1, 1}).Get<IsoNineSliceRenderer>();
    return EveryFrame(land, [&lawn, &way](float seconds) {
        const float u = 4 + std::sin(seconds), v = 4 + std::cos(seconds * 0.8f);
        lawn.SetSizeU(u);
        lawn.SetSizeV(v);
        way.SetSizeU(u - 2);
        way.SetSizeV(v - 2);
    });
}

std::shared_ptr<void> ShowModel(Application& application) {
    Land land(application, 1.1f);
    land.SetSky(Color::Hex(0x8FD27A));
    Object& cart = land.PutCart({0.55f, 0.55f});
    return EveryFrame(land, [&cart](float seconds) { cart.SetRotation({0, seconds * 40, 0}); });
}

struct TimeOfDay {
    Color sky, top, sideX, sideZ, highlight;
};
constexpr TimeOfDay Day[] = {
    {Color::Hex(0xFFD9C2), Color::Hex(0xFFE9D2), Color::Hex(0xF7B48E), Color::Hex(0x9A90C0), Color::Hex(0xFFD7A0)},
    {Color::Hex(0xBDE7F8), Color::Hex(0xFFFFFF), Color::Hex(0xB4B4C0), Color::Hex(0xDADAE0), Color::Hex(0xFFFFFF)},
    {Color::Hex(0xF6A98C), Color::Hex(0xF7D3B4), Color::Hex(0x8B7BB0), Color::Hex(0xFFAE7A), Color::Hex(0xFFC078)},
    {Color::Hex(0x2C3A6E), Color::Hex(0x7F93D2), Color::Hex(0x3F4A86), Color::Hex(0x5767A8), Color::Hex(0xA8C0FF)},
};

std::shared_ptr<void> ShowLight(Application& application) {
    Land land(application, 3.4f);
    land.PutModel(HillModel(), {1.7f, 1.7f}, Box(3, 3)).Get<SortingGroup>()->SetLayer("Background");
    Object& sails = land.PutMill({2.1f, 2.1f});
    Object& cart = land.PutCart({0.8f, 0.9f});
    auto& light = *land.World().Get<IsoCubeLight>();
    return EveryFrame(land, [land, &light, &sails, &cart](float seconds) {
        const float hour = std::fmod(seconds / 3, static_cast<float>(std::size(Day)));
        const auto now = static_cast<size_t>(hour);
        const TimeOfDay &from = Day[now], &to = Day[(now + 1) % std::size(Day)];
        const auto at = [&](Color TimeOfDay::* color) { return Lerp(from.*color, to.*color, hour - std::floor(hour)); };
        land.SetSky(at(&TimeOfDay::sky));
        light.top = at(&TimeOfDay::top);
        light.sideX = at(&TimeOfDay::sideX);
        light.sideZ = at(&TimeOfDay::sideZ);
        light.highlightColorX = light.highlightColorZ = at(&TimeOfDay::highlight);
        light.NotifyChanged();
        sails.SetRotation({0, 0, seconds * 40});
        cart.SetRotation({0, seconds * 30, 0});
    });
}

}

std::vector<Scene> IsometricScenes() {
    return {
        {"Isometric/Village", ShowVillage, "A cart drives around the school, behind some things and in front of others"},
        {"Isometric/Grove", ShowSorting, "A duck walks between trees"},
        {"Isometric/Stage", ShowStage, "A cat walks over a stage and over the crate on it"},
        {"Isometric/Floor", ShowFloors, "Floors of any size, made of the same few pictures"},
        {"Isometric/Model", ShowModel, "A cart turns, and its shadow turns with it"},
        {"Isometric/Day", ShowLight, "The light of a day on a windmill and a cart"},
    };
}

}
