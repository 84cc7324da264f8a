#pragma once

#include <string>

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Game/Board/IGameWindowView.h"

namespace Engine {
class Application;
}

namespace Game::SingleLevel {

// The screen around a level that is played by itself: what is left to do, hints, undo and a joker, and a word at the end.
class PlainGameWindow : public Engine::Component, public Engine::IPointerClick, public Board::IGameWindowView {
public:
    enum class Result { Won, Lost };
    void ShowResult(Result result, std::string_view textKey);
    // For the next level: nothing is left of what was said about the last one.
    void BeginAnew() {
        result->SetActive(false);
        description->Owner().Parent()->SetActive(false);
    }

    // The player wants to play the level once more, or the next one.
    Engine::Signal<> againPressed;
    Engine::Signal<> nextPressed;
    // With the moves that are left; less than 0 where they don't count.
    Engine::Signal<int> stepsChanged;
    // Where the player wants the joker to go, in pixels of the window.
    Engine::Signal<Engine::Vector2> jokerPlaced;

    Board::GameplayWindowParameters RequestGameplayWindowParameters() const override;
    void UpdateMovesPanelLayout(Engine::Vector2, Engine::Vector2) override {}
    void SetInGameStreakView(bool, Board::Look, int) override {}
    void SetLevelNumber(int number) override;
    void SetSteps(int count) override;
    void RestoreSteps(int count) override { SetSteps(count); }
    void SetDescriptionText(std::string_view descriptionKey, Board::Description kind) override;
    void SetBoosterStates(bool canUndo) override;
    void BounceUndo() override;
    void StopBounceUndo() override;
    void SetWildJokerButtonState(bool isOn) override;
    Engine::Vector2 WildJokerButtonPosition() const override;
    // The level may outlast its window when the game is closed.
    void LockUI(bool isLocked) override {
        if (lock) lock->SetActive(isLocked);
    }
    void SetPlayingGameplayAnimations(bool) override {}
    void SetPlayingFeedback(bool) override {}

    void OnPointerClick(const Engine::Pointer& pointer) override;

    Engine::Reference<Engine::Area> area;
    Engine::Reference<Engine::Label> levelNumber;
    Engine::Reference<Engine::Label> steps;
    Engine::Reference<Engine::Label> description;
    Engine::Reference<Engine::Button> hint;
    Engine::Reference<Engine::Button> undo;
    Engine::Reference<Engine::Button> joker;
    Engine::Reference<Engine::Button> restart;
    Engine::Reference<Engine::Object> jokerChoice;
    Engine::Reference<Engine::Object> lock;  // takes every touch
    Engine::Reference<Engine::Object> result;
    Engine::Reference<Engine::Object> confetti;
    Engine::Reference<Engine::Label> resultText;
    Engine::Reference<Engine::Button> again;
    Engine::Reference<Engine::Button> next;

    RECORD(PlainGameWindow);

protected:
    void OnAwake() override;

private:
    std::vector<Engine::Subscription> m_pressed;
};

void AddSingleLevelTypes(Engine::Application& application);

}
