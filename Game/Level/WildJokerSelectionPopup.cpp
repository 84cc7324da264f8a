#include "Game/Level/WildJokerSelectionPopup.h"

#include <algorithm>

#include "Engine/Interface/Canvas.h"
#include "Game/Board/Cards/Card.h"
#include "Game/Board/Table/BoardView.h"
#include "Game/Services/Content/Audio/ButtonFeedback.h"
#include "Game/Services/Foundation/Saves/Records/Popups.h"
#include "Modules/Input/BlockableInput.h"

namespace Game::Level {

using Engine::Vector2;
using Services::LayerCommunication::WildJokerSelectionPopupUpdateEvent;

// ---- View

void WildJokerSelectionPopupView::ShowStacks(const std::vector<WildJokerSelectionPlayStackData>& stacks,
                                             const Engine::Camera& camera) {
    constexpr float VerticalWorldOffsetDefault = 0.85f;  // makes the button of a short stack easier to tap
    // Updates `ScaleFactor`, which is read below.
    Owner().Get<Engine::Area>()->LayOut();
    const float pixel = 1 / Owner().GetInParents<Engine::Canvas>()->ScaleFactor();
    for (const auto& stack : stacks) {
        const auto* last = stack.sortingGroups.empty() ? nullptr : stack.sortingGroups.back().Get();
        const float fanned = last ? stack.position.y - last->Owner().WorldPosition().y : 0;
        const Vector2 size = Board::Card::Size + Vector2{0, std::max(fanned, VerticalWorldOffsetDefault)};
        const Vector2 upperLeft = Vector2{stack.position.x, stack.position.y} + Board::Card::Size * Vector2{-0.5f, 0.5f};
        const Vector2 from = camera.ToScreen(upperLeft) * pixel;
        const Vector2 to = camera.ToScreen(upperLeft + size * Vector2{1, -1}) * pixel;
        auto& button = Add<BaseView>(*m_stacks, "Level/StackButton");
        auto& area = *button.Owner().Get<Engine::Area>();
        area.size = {to.x - from.x, from.y - to.y};
        area.offset = from;
        // The frame is only as high as the cards.
        const float below = (size.y - Board::Card::Size.y - fanned) / size.y * area.size.y;
        auto& frame = *button.Owner().Find("Frame")->Get<Engine::Area>();
        frame.size.y -= below;
        frame.offset.y += below / 2;
        button.On(button.Owner().Get<Button>()->clicked, [this, index = stack.index] { StackPressed.Fire(index); });
    }
}

// ---- Presenter

void WildJokerSelectionPopupPresenter::Initialize() {
    On(View().ClosePressed, [this] { return OnClosePressed(); });
    On(View().StackPressed, [this](int32_t index) { return OnStackPressed(index); });
    m_layers.Send(WildJokerSelectionPopupUpdateEvent{
        .popupActive = true,
        .onPopupActive = [this](Object& playStacks, const auto& stacks) { ShowStacks(playStacks, stacks); }});
    View().SetClosable(CanClose());
}

void WildJokerSelectionPopupPresenter::ShowStacks(Object& playStacks,
                                                  const std::vector<WildJokerSelectionPlayStackData>& stacks) {
    const auto* board = playStacks.GetInParents<Board::BoardView>();
    if (!board) return;
    m_playStacks = playStacks;
    m_stacks = stacks;
    SetSelectionSorting(true);
    View().ShowStacks(stacks, *board->camera);
}

void WildJokerSelectionPopupPresenter::SetSelectionSorting(bool isActive) {
    if (m_shade) m_shade->Destroy();
    const auto* board = m_playStacks ? m_playStacks->GetInParents<Board::BoardView>() : nullptr;
    if (!board) return;
    if (isActive) m_shade = Get<Engine::Templates>().Create("Level/SelectionShade", board->Owner());
    for (const auto& stack : m_stacks) {
        for (const auto& cards : stack.sortingGroups) {
            if (cards) cards->SetLayer(isActive ? CardSelectionSortingLayerName : "Default");
        }
        // The slot moves to the same layer as its cards. In this layer, the order -1 keeps the slot below the cards.
        auto& slot = *board->PlayStack(stack.index).Owner().Get<Engine::SpriteRenderer>();
        slot.SetLayer(isActive ? CardSelectionSortingLayerName : "Background");
        slot.order = isActive ? -1 : 1;
    }
}

// Whether the player can close the popup without using the joker. Always true if no stack accepts a joker. Otherwise
// false if the joker continues a lost level, or if the player has never used a joker before.
bool WildJokerSelectionPopupPresenter::CanClose() const {
    const auto source = Payload().source;
    const bool isGiven = source == TriggerSource::LosePopup || source == TriggerSource::WinStreakAreYouSure;
    return m_stacks.empty() || (!isGiven && m_userData.Data<Services::Saves::JokerTutorialData>().tutorialShownNew);
}

Task<> WildJokerSelectionPopupPresenter::OnStackPressed(int32_t index) {
    if (std::exchange(m_isClosing, true)) co_return;
    auto& tutorial = m_userData.Data<Services::Saves::JokerTutorialData>();
    if (!std::exchange(tutorial.tutorialShownNew, true)) m_userData.SavePlayerData();
    Get<Services::Boosters::BoosterService>().SpendBooster(Core::BoosterType::WildJoker);
    co_await PlayFeedbackAndClose({.popupActive = false, .stackPressed = true, .stackIndex = index});
}

Task<> WildJokerSelectionPopupPresenter::OnClosePressed() {
    if (!CanClose() || std::exchange(m_isClosing, true)) co_return;
    co_await PlayFeedbackAndClose({.popupActive = false});
}

Task<> WildJokerSelectionPopupPresenter::PlayFeedbackAndClose(WildJokerSelectionPopupUpdateEvent result) {
    SetSelectionSorting(false);
    m_layers.Send(std::move(result));
    Get<Services::Audio::ButtonFeedback>().Play();
    co_await Get<Velmora::Input::BlockableInput>().WithBlockUI(CloseAsync());
}

}
