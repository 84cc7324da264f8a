#include "Game/Gallery/Workbench/AreaFrames.h"

#include <algorithm>

#include "Engine/Drawing/Painter.h"
#include "Engine/Scene/Camera.h"

namespace Game::Gallery::inline Workbench {

using namespace Engine;

namespace {

constexpr Color Passed{1, 1, 1, 0.5f};
constexpr Color Touched{1, 0.85f, 0.2f, 0.95f};
// In pixels of the screen.
constexpr float Thickness = 2;
constexpr float LetterSize = 18;

}

AreaFrames::AreaFrames(Application& application) : Graphic(application.interface), m_application(application) {
    touchable = false;
}

void AreaFrames::Draw(Drawing::Painter& painter, Color) {
    const Object& own = *Owner().Parent();
    m_application.world.Root().ForEach<Engine::Area>([&](Engine::Area& area) {
        const Object& object = area.Owner();
        if (!object.IsActive() || object.IsBelow(own)) return;
        const auto graphics = object.GetAll<Graphic>();
        const bool isTouched = std::ranges::any_of(graphics, &Graphic::touchable);
        DrawFrame(painter, object.Name(), object.WorldMatrix(), area.LocalRect(), isTouched ? Touched : Passed);
    });
    const auto* camera = m_application.world.Root().GetInChildren<Camera>();
    if (!camera) return;
    m_application.world.Root().ForEach<BoxCollider>([&](BoxCollider& box) {
        if (box.IsActive()) DrawFrame(painter, box.Owner().Name(), {}, camera->View().Bounds(box.WorldBounds()), Touched);
    });
}

void AreaFrames::DrawFrame(Drawing::Painter& painter, const std::string& name, const Matrix3x2& place, const Rect& rect,
                           Color color) {
    const float scale = place.MeanScale();
    if (scale <= 0 || rect.IsEmpty()) return;
    const float thickness = Thickness / scale;
    const Rect sides[] = {{rect.x, rect.y, rect.width, thickness},
                          {rect.x, rect.Top() - thickness, rect.width, thickness},
                          {rect.x, rect.y, thickness, rect.height},
                          {rect.Right() - thickness, rect.y, thickness, rect.height}};
    for (const Rect& side : sides) painter.Draw(Drawing::BoxLook(color, 0), place, side);

    Drawing::TextStyle style = m_application.textStyles.Find("Small");
    style.size = LetterSize / scale;
    style.color = color;
    style.horizontal = Drawing::HorizontalAlign::Left;
    style.vertical = Drawing::VerticalAlign::Top;
    style.wraps = false;
    m_name.Set(name, style, rect.Grown(-2 * thickness));
    painter.Draw(m_name, place);
}

}
