#pragma once

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Game/Level/Screen/GameWindowView.h"

namespace Engine {
class Application;
}

namespace Game::SingleLevel {

// Shows the game's own window around a single level, but works without the services of the game.
class PlainGameWindow : public Engine::Component, public Engine::IPointerClick {
public:
    Level::GameWindowView& View() { return *view; }
    // Call this before the window is shown.
    void Open(const Velmora::Windows::ViewStyle& style);

    enum class Result { Won, Lost };
    void ShowResult(Result result, std::string_view textKey);

    // `label` is the name or the path of the label's object.
    std::string TextOf(std::string_view label) const;

    Engine::Signal<> againPressed;
    Engine::Signal<> nextPressed;
    // The position that the player has tapped to place a joker, in pixels of the window.
    Engine::Signal<Engine::Vector2> jokerPlaced;

    void OnPointerClick(const Engine::Pointer& pointer) override;

    Engine::Reference<Level::GameWindowView> view;
    Engine::Reference<Engine::Object> jokerChoice;
    Engine::Reference<Engine::Object> result;
    Engine::Reference<Engine::Object> confetti;
    Engine::Reference<Engine::Label> resultText;
    Engine::Reference<Engine::Button> again;
    Engine::Reference<Engine::Button> next;

    RECORD(PlainGameWindow);

private:
    std::vector<Engine::Subscription> m_pressed;
};

void AddSingleLevelTypes(Engine::Application& application);

}
