#include "Game/LiveOps/Digging/Screen/DiggingScreenView.h"

#include "Engine/Movement/Ease.h"
#include "Engine/Objects/World.h"

namespace Game::LiveOps::Digging::inline Screen {

using enum DiggingBubbleDirection;

void DiggingGoalView::Bind(const DiggingPlacedHiddenObject& object) {
    constexpr float Place = 70, Highest = 136;
    const Engine::Vector2 size =
        Engine::Vector2(static_cast<float>(object.shapeWidth), static_cast<float>(object.shapeHeight)) * Place;
    Owner().Get<Engine::Area>()->size =
        size * std::min(1.0f, Highest / size.y) * (object.cellIndices.size() == 1 ? 1.4f : 1.0f);
    m_shadow->SetSprite(FindPicture(object));
    m_found->SetSprite(FindPicture(object));
    m_animator->Play(object.isFound ? "there" : "missing");
}

void DiggingScreenView::PreInitialize() {
    m_bar = &Add<DiggingRewardBarView>(*m_barPlace, "LiveOps/Digging/Bar");
    m_bubble = &Add<DiggingBubbleView>(*m_bubbles, "LiveOps/Digging/Bubble");
    m_bubble->Hide();
    m_bar->SetBubble(Add<WinStreakInfoBubbleView>(*m_bubblePlace, "LiveOps/RewardsBubble"));
    m_goalsTapped = m_goals->Get<Button>()->clicked.Subscribe([this] { TellAbout(*m_goals, Up, "Digging/Tutorial/Text3"); });
    m_spadesTapped =
        m_spades->Get<Button>()->clicked.Subscribe([this] { TellAbout(*m_spades, Down, "Digging/Tutorial/Text2"); });
}

void DiggingScreenView::SetTokens(int32_t count, int32_t perWin) {
    m_count->SetText(std::to_string(count));
    m_perWin->Say("Digging/PerWin", {std::to_string(perWin)});
    if (m_shownTokens >= 0 && count != m_shownTokens) m_spadesAnimator->Play(count < m_shownTokens ? "dig" : "gain");
    m_shownTokens = count;
}

void DiggingScreenView::BindStage(const DiggingStageState& state) {
    if (m_field) m_leaving = RemoveAsync(*m_field);
    m_field = &Add<DiggingFieldView>(*m_fieldPlace, "LiveOps/Digging/Field");
    m_field->Build(state);
    On(m_field->CellTapped, [this](int32_t x, int32_t y) {
        m_bubble->Hide();
        m_bar->HideBubbles();
        CellTapped.Fire(x, y);
    });
    m_field->Arrive();
    while (!m_goalRow->Children().empty()) m_goalRow->Children().back()->Destroy();
    m_shadows.clear();
    for (const auto& object : state.hiddenObjects) {
        m_shadows.push_back(&Add<DiggingGoalView>(*m_goalRow, "LiveOps/Digging/Goal"));
        m_shadows.back()->Bind(object);
    }
}

Task<> DiggingScreenView::RemoveAsync(DiggingFieldView& field) {
    field.SetInteractable(false);
    co_await field.LeaveAsync();
    field.Owner().Destroy();
}

Task<> DiggingScreenView::PlayMoleJump(size_t mole) {
    constexpr double MoleSeconds = 2;
    m_field->PlayMole(mole);
    co_await Seconds(MoleSeconds);
}

Task<> DiggingScreenView::AnimateHiddenObjectFound(size_t object) {
    constexpr float Pop = 0.12f, Flight = 0.45f, PopScale = 1.2f;
    Object* gem = m_field->TakeBuriedGem(object);
    if (gem && object < m_shadows.size()) {
        const Object& goal = m_shadows[object]->Owner();
        gem->SetParent(*m_flying, Engine::Keep::WorldPlace);
        const Engine::Handle<Object> flying(gem);
        const auto from = gem->WorldPosition();
        const float scale = gem->Scale().x;
        const float fit = goal.Get<Engine::Area>()->size.x / gem->Get<Engine::Area>()->size.x;
        auto& frame = World().Frame();
        for (float time = 0; flying && time < Pop + Flight; time += static_cast<float>(frame.Delta())) {
            const float part = std::clamp((time - Pop) / Flight, 0.0f, 1.0f);
            const float popped =
                1 + (PopScale - 1) * Engine::Movement::Evaluate(Engine::Ease::OutBack, std::min(time / Pop, 1.0f));
            const float way = Engine::Movement::Evaluate(Engine::Ease::InOutQuad, part);
            flying->SetWorldPosition(from + (goal.WorldPosition() - from) * way);
            flying->SetScale(scale * (popped + (fit - popped) * part));
            co_await Seconds(0);
        }
        if (flying) flying->Destroy();
    }
    if (object < m_shadows.size()) m_shadows[object]->MarkFound();
}

void DiggingScreenView::AnimateBonusCollected(size_t bonus) {
    if (auto* picture = m_field->TakeBuriedBonus(bonus)) picture->Get<Animator>()->Play("collect");
}

void DiggingScreenView::ShowNotEnoughTokensToast(int32_t cell) {
    m_bubble->ShowForAWhile(m_field->CellObject(cell), Up, "Digging/Screen/NoSpades");
}

void DiggingScreenView::ShowAllRewardsCollectedOverlay() {
    if (m_field) m_field->Owner().SetActive(false);
    m_goals->SetActive(false);
    m_spades->SetActive(false);
    m_allFound->SetActive(true);
}

// ---- Tutorial

void DiggingScreenView::Highlight(std::initializer_list<Object*> things) {
    m_dim->SetActive(true);
    m_dim->SetAsLastSibling();
    for (Object* thing : things) thing->SetAsLastSibling();
}

void DiggingScreenView::TutorialCellStep(int32_t cell, const std::string& text) {
    Highlight({&*m_goals, &*m_spades, &*m_fieldPlace});
    m_field->ShowOnly(cell);
    m_field->Owner().Get<Engine::Area>()->LayOut();
    auto& place = m_field->CellObject(cell);
    m_hand->SetActive(true);
    m_hand->SetWorldPosition(place.WorldPosition());
    m_bubble->Show(place, Down, text);
}

void DiggingScreenView::Explain(Object& thing, DiggingBubbleDirection tail, const std::string& text) {
    Highlight({&thing, &*m_goals});
    m_field->ShowOnly(-1);
    m_hand->SetActive(false);
    m_continue->Owner().SetActive(true);
    m_bubble->Show(thing, tail, text);
}

void DiggingScreenView::TutorialChargeHint(const std::string& text) { Explain(*m_spades, Down, text); }

void DiggingScreenView::TutorialRewardBarHint(const std::string& text) { Explain(*m_barPlace, Up, text); }

void DiggingScreenView::TutorialHide() {
    m_dim->SetActive(false);
    m_hand->SetActive(false);
    m_continue->Owner().SetActive(false);
    m_bubble->Hide();
    m_field->ShowOnly(-1);
}

}
