#pragma once

#include "Engine/Scene/Scene.h"
#include "Engine/Text/StyledText.h"

namespace Engine {

// A text in the world, in a box around the position of its object. Font sizes are in world units.
class TextRenderer : public SceneRenderer, public StyledText {
public:
    TextRenderer(Engine::Scene& scene, const TextStyles& styles, const Texts& texts)
        : SceneRenderer(scene), StyledText(styles, texts) {}

    Color color;
    Vector2 size{2, 1};

    void Draw(Drawing::Painter& painter) override;

    RECORD(TextRenderer);

protected:
    void OnAwake() override { Restyle(); }
};

}
