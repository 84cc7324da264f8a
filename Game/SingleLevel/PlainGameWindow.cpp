#include "Game/SingleLevel/PlainGameWindow.h"

#include "Engine/Application/Application.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Movement/Clips/Animator.h"

namespace Game::SingleLevel {

RECORD_MEMBERS(PlainGameWindow, "PlainGameWindow", area, levelNumber, steps, description, hint, undo, joker, restart,
               jokerChoice, lock, result, confetti, resultText, again, next)

namespace {

// What the buttons and counters take of the screen.
constexpr float HeaderHeight = 165;
constexpr float FooterHeight = 140;

}

void PlainGameWindow::OnAwake() {
    const auto on = [this](Engine::Button& button, std::function<void()> answer) {
        m_pressed.push_back(button.clicked.Subscribe(std::move(answer)));
    };
    on(*hint, [this] { onHintUsed.Fire(); });
    on(*undo, [this] { onUndoUsed.Fire(); });
    on(*joker, [this] { jokerChoice->SetActive(true); });
    on(*restart, [this] { againPressed.Fire(); });
    on(*again, [this] { againPressed.Fire(); });
    on(*next, [this] { nextPressed.Fire(); });
}

void PlainGameWindow::ShowResult(Result outcome, std::string_view textKey) {
    resultText->Say(textKey);
    confetti->SetActive(outcome == Result::Won);
    result->SetActive(true);
}

Board::GameplayWindowParameters PlainGameWindow::RequestGameplayWindowParameters() const {
    const float scale = Owner().Get<Engine::Canvas>()->ScaleFactor();
    const Engine::Rect whole = Owner().Get<Engine::Area>()->WindowRect();
    const Engine::Rect safe = area->WindowRect();
    return {.canvasHeight = whole.height / scale,
            .gameAreaLowerBorderOffsetY = FooterHeight + (safe.Bottom() - whole.Bottom()) / scale,
            .gameAreaUpperBorderOffsetY = -HeaderHeight - (whole.Top() - safe.Top()) / scale};
}

void PlainGameWindow::SetLevelNumber(int number) { levelNumber->Say("Level/Number", {std::to_string(number)}); }

void PlainGameWindow::SetSteps(int count) {
    steps->SetText(count < 0 ? "∞" : std::to_string(count));
    stepsChanged.Fire(count);
}

void PlainGameWindow::SetDescriptionText(std::string_view descriptionKey, Board::Description) {
    description->Say(descriptionKey);
    description->Owner().Parent()->SetActive(true);
}

void PlainGameWindow::SetBoosterStates(bool canUndo) { undo->SetInteractable(canUndo); }

void PlainGameWindow::BounceUndo() { undo->Owner().Get<Engine::Animator>()->Play("Bounce"); }

void PlainGameWindow::StopBounceUndo() { undo->Owner().Get<Engine::Animator>()->Play("Rest"); }

void PlainGameWindow::SetWildJokerButtonState(bool isOn) { joker->Owner().SetActive(isOn); }

Engine::Vector2 PlainGameWindow::WildJokerButtonPosition() const { return joker->Owner().WorldPosition(); }

void PlainGameWindow::OnPointerClick(const Engine::Pointer& pointer) {
    if (!jokerChoice->IsActiveSelf()) return;
    jokerChoice->SetActive(false);
    jokerPlaced.Fire(pointer.position);
}

void AddSingleLevelTypes(Engine::Application& application) { application.types.Add<PlainGameWindow>("PlainGameWindow"); }

}
