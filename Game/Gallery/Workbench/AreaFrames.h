#pragma once

#include "Engine/Application/Application.h"
#include "Engine/Drawing/TextLayout.h"
#include "Engine/Interface/Graphic.h"

namespace Game::Gallery::inline Workbench {

// Draws a frame with the name of the object around each interface area, and around each collider of the board. Frames
// are yellow if the object receives touches, and white if touches go through it.
class AreaFrames : public Engine::Graphic {
public:
    explicit AreaFrames(Engine::Application& application);

    void Draw(Engine::Drawing::Painter& painter, Engine::Color shown) override;

private:
    void DrawFrame(Engine::Drawing::Painter& painter, const std::string& name, const Engine::Matrix3x2& place,
                   const Engine::Rect& rect, Engine::Color color);

    Engine::Application& m_application;
    Engine::Drawing::TextLayout m_name;
};

}
