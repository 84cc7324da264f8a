#pragma once

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Game/Level/Screen/GameWindowView.h"

namespace Engine {
class Application;
}

namespace Game::SingleLevel {

// What a level that is played by itself has around it: the game's own screen, boosters that cost nothing, and a word at the
// end.
class PlainGameWindow : public Engine::Component, public Engine::IPointerClick {
public:
    Level::GameWindowView& View() { return *view; }
    // Before anything is shown.
    void Open(const Velmora::Windows::ViewStyle& style);

    enum class Result { Won, Lost };
    void ShowResult(Result result, std::string_view textKey);

    // What a label of the screen says.
    std::string TextOf(std::string_view label) const;

    // The player wants to play the level once more, or the next one.
    Engine::Signal<> againPressed;
    Engine::Signal<> nextPressed;
    // Where the player wants the joker to go, in pixels of the window.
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
