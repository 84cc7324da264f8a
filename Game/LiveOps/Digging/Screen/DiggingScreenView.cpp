#include "Game/LiveOps/Digging/Screen/DiggingScreenView.h"

#include "Engine/Movement/Ease.h"
#include "Engine/Objects/World.h"

namespace Game::LiveOps::Digging::inline Screen {

using enum DiggingBubbleDirection;

void DiggingScreenView::PreInitialize() {
    m_bar = &Add<DiggingRewardBarView>(*m_barPlace, "LiveOps/Digging/Bar");
    m_bubble = &Add<DiggingBubbleView>(*m_bubbles, "LiveOps/Digging/Bubble");
    m_bubble->Hide();
    m_bar->SetBubble(Add<WinStreakInfoBubbleView>(*m_bubblePlace, "LiveOps/RewardsBubble"));
    m_narrowGoals = &AddGoalArea("700");
    m_wideGoals = &AddGoalArea("960");
    m_spadesTapped =
        m_spades->Get<Button>()->clicked.Subscribe([this] { ShowHint(*m_spades, Down, "Digging/Tutorial/Text2"); });
}

DiggingGoalAreaView& DiggingScreenView::AddGoalArea(const char* width) {
    auto& area = Add<DiggingGoalAreaView>(*m_goalsPlace, "LiveOps/Digging/Goals", {{"width", width}});
    area.Owner().SetActive(false);
    On(area.Tapped, [this, &area] { ShowHint(area.Owner(), Up, "Digging/Tutorial/Text3"); });
    return area;
}

void DiggingScreenView::SetTokens(int32_t count, int32_t perWin) {
    m_count->SetText(std::to_string(count));
    m_perWin->Owner().SetActive(perWin > 0);
    m_perWin->SetTextByKey("Digging/PerWin", {std::to_string(perWin)});
    if (m_shownTokens >= 0 && count != m_shownTokens) m_spadesAnimator->Play(count < m_shownTokens ? "dig" : "gain");
    m_shownTokens = count;
}

void DiggingScreenView::BindStage(const DiggingStageState& state, const DiggingGoalLayoutEntry& goals) {
    const bool isFirst = !m_field;
    if (m_field) m_leaving = RemoveAsync(*m_field);
    m_field = &Add<DiggingFieldView>(*m_fieldPlace, "LiveOps/Digging/Field");
    m_field->Build(state);
    On(m_field->CellTapped, [this](int32_t x, int32_t y) {
        m_bubble->Hide();
        m_bar->HideBubbles();
        CellTapped.Fire(x, y);
    });
    m_field->Arrive(isFirst ? DiggingFieldView::Arrival::First : DiggingFieldView::Arrival::Next);
    m_objects = state.hiddenObjects;
    m_goalLayout = goals;
    m_changingGoals = {};
    if (isFirst) {
        ShowGoals();
    } else {
        m_changingGoals = ChangeGoalsAsync();
    }
}

void DiggingScreenView::ShowGoals() {
    auto& area = GoalAreaOf(m_goalLayout);
    if (m_goals && m_goals != &area) {
        m_goals->Clear();
        m_goals->Owner().SetActive(false);
    }
    m_goals = &area;
    m_goals->Owner().SetActive(true);
    m_goals->Build(m_objects, m_goalLayout);
}

Task<> DiggingScreenView::ChangeGoalsAsync() {
    constexpr double SwapDelay = 0.633;
    m_areGoalsChanging = true;
    m_crab->Play("excited");
    const bool isOtherBox = &GoalAreaOf(m_goalLayout) != m_goals;
    m_goals->Play(isOtherBox ? "leave" : "clear");
    co_await Seconds(SwapDelay);
    ShowGoals();
    m_goals->Play(isOtherBox ? "arrive" : "fill");
    m_crab->Play("calm");
    m_areGoalsChanging = false;
}

Task<> DiggingScreenView::RemoveAsync(DiggingFieldView& field) {
    field.SetInteractable(false);
    co_await field.LeaveAsync();
    field.Owner().Destroy();
}

Task<> DiggingScreenView::PlayMoleJump(size_t mole) {
    constexpr double MoleSeconds = 2;
    constexpr double Nothing = 0.45;
    co_await Seconds(m_field->PlayMole(mole) ? MoleSeconds : Nothing);
}

Task<> DiggingScreenView::AnimateHiddenObjectFound(size_t object) {
    constexpr float Pop = 0.12f, Flight = 0.45f, PopScale = 1.2f;
    // After a change of stage, a quick player can find an object before its silhouette is shown.
    while (m_areGoalsChanging) co_await Seconds(0);
    Object* gem = m_field->TakeBuriedGem(object);
    if (Object* shadow = m_goals->Silhouette(object); gem && shadow) {
        Object& goal = *shadow;
        gem->SetParent(*m_flying, Engine::Keep::WorldPlace);
        const Engine::Handle<Object> flying(gem);
        const auto from = gem->WorldPosition();
        const float turn = goal.Find("Found")->Rotation().z;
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
            flying->SetRotation({0, 0, turn * way});
            co_await Seconds(0);
        }
        if (flying) flying->Destroy();
    }
    m_goals->MarkObjectFound(object);
}

void DiggingScreenView::AnimateBonusCollected(size_t bonus) {
    if (auto* picture = m_field->TakeBuriedBonus(bonus)) picture->Get<Animator>()->Play("collect");
}

void DiggingScreenView::ShowNotEnoughTokensToast(int32_t cell, bool isEventOver) {
    m_bubble->ShowForAWhile(m_field->CellObject(cell), Up, isEventOver ? "Digging/Finished" : "Digging/Screen/NoSpades");
}

void DiggingScreenView::ShowAllRewardsCollectedOverlay() {
    if (m_field) m_field->Owner().SetActive(false);
    m_goalsPlace->SetActive(false);
    m_spades->SetActive(false);
    m_allFound->SetActive(true);
}

// ---- Tutorial

void DiggingScreenView::Highlight(std::initializer_list<Object*> things) {
    m_dim->SetActive(true);
    m_dim->SetAsLastSibling();
    for (Object* thing : things) thing->SetAsLastSibling();
}

void DiggingScreenView::TutorialCellStep(int32_t cell, std::span<const int32_t> others, const std::string& text) {
    Highlight({&*m_goalsPlace, &*m_spades, &*m_fieldPlace});
    m_field->ShowOnly(cell, others);
    m_field->Owner().Get<Engine::Area>()->LayOut();
    auto& place = m_field->CellObject(cell);
    m_hand->SetActive(true);
    m_hand->SetWorldPosition(place.WorldPosition());
    m_bubble->Show(place, Down, text);
}

void DiggingScreenView::Explain(Object& thing, const Object& target, DiggingBubbleDirection tail, const std::string& text) {
    Highlight({&thing, &*m_goalsPlace});
    m_field->ShowAll();
    m_hand->SetActive(false);
    m_continue->Owner().SetActive(true);
    m_bubble->Show(target, tail, text);
}

void DiggingScreenView::TutorialChargeHint(const std::string& text) { Explain(*m_spades, *m_spades, Down, text); }

void DiggingScreenView::TutorialRewardBarHint(const std::string& text) { Explain(*m_barPlace, m_goals->Owner(), Up, text); }

void DiggingScreenView::TutorialHide() {
    m_dim->SetActive(false);
    m_hand->SetActive(false);
    m_continue->Owner().SetActive(false);
    m_bubble->Hide();
    m_field->ShowAll();
}

}
