#pragma once

#include <vector>

#include "Engine/Input/TouchInput.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

enum class CanvasSide : uint8_t { BehindWorld, BeforeWorld };

// The user interface of an application. Objects outside a canvas are ignored.
class Interface : public ITouchSurface {
public:
    Interface(Object& root, const ISpriteSource& sprites) : m_sprites(sprites), m_root(root) {}

    void SetWindow(Vector2 size, const Insets& safeArea);
    Vector2 WindowSize() const { return m_window; }

    void LayOut();
    void Draw(Drawing::Painter& painter, CanvasSide side);

    Object* HitTest(Vector2 position) override;

    // False if a CanvasGroup on the object or above it isn't interactable.
    static bool IsInteractable(const Object& object);

    const ISpriteSource& Sprites() const { return m_sprites; }

private:
    friend class Area;

    // An object of the interface. `m_steps` has them in the order of the tree, each object before its children.
    struct Step {
        Area* area;
        size_t parent;
        size_t end;  // index after the last step below this object
    };
    static constexpr size_t NoParent = SIZE_MAX;

    const Area::Parts& PartsOf(size_t index) const { return m_steps[index].area->m_parts; }

    void Gather();
    void Gather(Object& object, size_t parent);
    void LayOut(const Step& step);
    bool NotifyResized();
    size_t Draw(Drawing::Painter& painter, size_t index, float alpha);
    bool IsTouchable(size_t index) const;
    bool IsHit(size_t index, Vector2 position) const;

    const ISpriteSource& m_sprites;
    Vector2 m_window{1080, 1920};
    Insets m_safeArea;

    Object& m_root;
    bool m_hasTreeChanged = true;
    bool m_isLayingOut = false;
    uint32_t m_pass = 0;
    std::vector<Step> m_steps;
    std::vector<size_t> m_canvases;  // indices of steps with a canvas, from back to front
    std::vector<Area*> m_resized;
};

}
