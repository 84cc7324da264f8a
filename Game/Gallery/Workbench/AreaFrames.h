#pragma once

#include "Engine/Application/Application.h"
#include "Engine/Drawing/TextLayout.h"
#include "Engine/Interface/Graphic.h"

namespace Game::Gallery::inline Workbench {

// Frames around everything that has a place on the screen, with its name: white where touches go through, yellow where they
// end, and around the boxes of the board.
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
