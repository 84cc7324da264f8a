#include "Game/SingleLevel/PlainGameWindow.h"

#include "Engine/Application/Application.h"

namespace Game::SingleLevel {

RECORD_MEMBERS(PlainGameWindow, "PlainGameWindow", view, jokerChoice, result, confetti, resultText, again, next)

void PlainGameWindow::Open(const Velmora::Windows::ViewStyle& style) {
    view->FindControls(style);
    view->PreInitialize();
    const auto on = [this](auto& signal, auto answer) { m_pressed.push_back(signal.Unblock().Subscribe(answer)); };
    on(view->HintButtonPressed, [this] { view->OnHintUsed.Fire(); });
    on(view->UndoButtonPressed, [this] { view->OnUndoUsed.Fire(); });
    on(view->WildJokerButtonPressed, [this] { jokerChoice->SetActive(true); });
    on(view->OnBoosterStatesUpdate,
       [this](bool canUndo) { view->SetUndoCount(0, canUndo, Services::Boosters::BoosterState::Available); });
    on(view->PausePressed, [this] { againPressed.Fire(); });
    on(again->clicked, [this] { againPressed.Fire(); });
    on(next->clicked, [this] { nextPressed.Fire(); });
}

void PlainGameWindow::ShowResult(Result outcome, std::string_view textKey) {
    resultText->SetTextByKey(textKey);
    confetti->SetActive(outcome == Result::Won);
    result->SetActive(true);
}

std::string PlainGameWindow::TextOf(std::string_view label) const {
    return view->Owner().Find("**/" + std::string(label))->Get<Engine::Label>()->text;
}

void PlainGameWindow::OnPointerClick(const Engine::Pointer& pointer) {
    if (!jokerChoice->IsActiveSelf()) return;
    jokerChoice->SetActive(false);
    jokerPlaced.Fire(pointer.position);
}

void AddSingleLevelTypes(Engine::Application& application) { application.types.Add<PlainGameWindow>("PlainGameWindow"); }

}
