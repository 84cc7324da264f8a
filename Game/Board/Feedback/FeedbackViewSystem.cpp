#include "Game/Board/Feedback/FeedbackViewSystem.h"

#include <algorithm>

#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"

namespace Game::Board {

using Core::CardEvent;
using Core::CardEventData;
using Core::ContainerType;
using Engine::Handle;
using Engine::Object;
using Engine::Vector2;

static constexpr Vector2 FeedbackEmojiOffset{1.325f, 1.75f};
static constexpr float SecondsBeforeAnnouncer = 0.7f;

FeedbackViewSystem::FeedbackViewSystem(const Core::LogicWorld& logicWorld, ViewWorld& viewWorld, Tabletop& table,
                                       AnimationScope animations,
                                       const Services::Configuration::CoreVisualFeedbackConfig& config,
                                       Engine::Tweens& tweens, Engine::Templates& templates, int32_t showsBefore)
    : m_world(logicWorld), m_viewWorld(viewWorld), m_table(table), m_animations(animations), m_config(config),
      m_tweens(tweens), m_templates(templates), m_showsBefore(showsBefore) {}

void FeedbackViewSystem::Initialize() {
    m_root = m_templates.Create("Board/Feedback/Feedback", m_table.View().Owner());
    const auto gather = [this](const char* name, Shows& shows) {
        shows.clear();
        for (const auto& show : m_root->Find(name)->Children()) {
            show->SetActive(false);
            shows.push_back(*show);
        }
    };
    gather("Emojis", m_viewWorld.emojis);
    gather("Bubbles", m_viewWorld.bubbles);
    gather("Announcers", m_viewWorld.announcers);
    Core::Levels::Shuffle(m_viewWorld.emojis, m_viewWorld.feedbackRandom, 1);
    Core::Levels::Shuffle(m_viewWorld.bubbles, m_viewWorld.feedbackRandom, 1);
    m_viewWorld.feedbackStateEntity.Set({.bubblePlayedOnce = IsAllHomeSlotsFilled(), .totalShows = m_showsBefore});
}

void FeedbackViewSystem::Destroy() {
    if (m_root) m_root->Destroy();
    for (auto* shows : {&m_viewWorld.emojis, &m_viewWorld.bubbles, &m_viewWorld.announcers}) shows->clear();
}

// ---- Choosing feedback

void FeedbackViewSystem::ProcessQueue() { FindCompletedCategory() || FindFullFoundations() || FindGoodPlacement(); }

// If several categories are completed at once, the one with the highest praise counts.
bool FeedbackViewSystem::FindCompletedCategory() {
    const CardEventData* best = nullptr;
    AnnouncerType praise = State().announcerTypeToShow;
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (event != CardEvent::OnCategoryCompleted) continue;
        const auto found = PraiseFor(payload);
        if (!found || (best ? *found <= praise : *found < praise)) continue;
        best = &payload;
        praise = *found;
    }
    if (!best) return false;
    State().feedbackToShow = FeedbackToShow::Announcer;
    State().announcerTypeToShow = praise;
    State().targetContainerID = best->targetContainerID;
    return true;
}

std::optional<AnnouncerType> FeedbackViewSystem::PraiseFor(const CardEventData& completedCategory) const {
    const int completed = m_world.gameState.categoriesCompleted, total = m_world.gameState.categoriesTotal;
    if (m_config.secondToLastCategory && completed == total - 1) return AnnouncerType::WinningMove;
    if (m_config.firstCategory && completed == 1 && total > 1) return AnnouncerType::MagicMoment;
    if (m_config.completedAtOnceCategory && completedCategory.isCompletedInOneMove) return AnnouncerType::WellDone;
    if (m_config.commonCategory) return AnnouncerType::Done;
    return std::nullopt;
}

bool FeedbackViewSystem::FindFullFoundations() {
    if (!m_config.fullFoundations || State().bubblePlayedOnce || !IsAllHomeSlotsFilled()) return false;
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        const bool isPlacedAtHome =
            event == CardEvent::OnCardPlaced && payload.isActionSuccessful &&
            m_world.containerEntities[payload.targetContainerID].containerType == ContainerType::Home;
        if (isPlacedAtHome && State().feedbackToShow <= FeedbackToShow::Bubble) {
            Choose(FeedbackToShow::Bubble, payload);
            return true;
        }
    }
    return false;
}

bool FeedbackViewSystem::FindGoodPlacement() {
    if (!m_config.cardPlacement || State().feedbackToShow > FeedbackToShow::Emoji) return false;
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (event == CardEvent::OnCardPlaced && IsGoodPlacement(payload)) {
            Choose(FeedbackToShow::Emoji, payload);
            return true;
        }
    }
    return false;
}

bool FeedbackViewSystem::IsGoodPlacement(const CardEventData& placement) const {
    if (!placement.isActionSuccessful || !placement.isPrimaryMoveAction) return false;
    const Core::CardEntity& card = m_world.cardEntities[placement.cardID];
    const Core::ContainerEntity& target = m_world.containerEntities[placement.targetContainerID];
    if (target.containerType == ContainerType::Home) return !card.IsCategoryCard();
    if (target.containerType != ContainerType::PlayStack) return true;
    if (placement.targetPosition == 0 || card.IsJoker()) return false;
    const size_t below = placement.targetPosition - size_t{1};
    return below >= target.cardList.size() || !m_world.cardEntities[target.cardList[below]].IsJoker();
}

void FeedbackViewSystem::Choose(FeedbackToShow feedback, const CardEventData& reason) {
    State().feedbackToShow = feedback;
    State().targetCardID = reason.cardID;
    State().targetContainerID = reason.targetContainerID;
}

bool FeedbackViewSystem::IsAllHomeSlotsFilled() const {
    return std::ranges::none_of(m_world.homeContainerEntities,
                                [this](Core::ContainerHandle home) { return m_world.containerEntities[home].IsEmpty(); });
}

// ---- Showing feedback

void FeedbackViewSystem::ProcessFrame() {
    switch (State().feedbackToShow) {
        case FeedbackToShow::None:
            break;
        case FeedbackToShow::Emoji:
            ShowEmoji();
            break;
        case FeedbackToShow::Bubble:
            ShowBubble();
            break;
        case FeedbackToShow::Announcer:
            ShowAnnouncer();
            break;
    }
    State().ResetShow();
}

void FeedbackViewSystem::ShowEmoji() {
    const ContainerType type = m_world.containerEntities[State().targetContainerID].containerType;
    if (type != ContainerType::PlayStack && type != ContainerType::Home) return;
    const auto key =
        type == ContainerType::PlayStack ? ToAnimKey(State().targetCardID) : ToAnimKey(State().targetContainerID);
    m_animations.Chain(key).AppendCallback(
        [this, anchor = GetFeedbackAnchor()] { PlayRandomFeedback(m_viewWorld.emojis, State().emojiCursor, anchor); });
}

void FeedbackViewSystem::ShowBubble() {
    State().bubblePlayedOnce = true;
    m_animations.Chain(ToAnimKey(State().targetContainerID)).AppendCallback([this, anchor = GetFeedbackAnchor()] {
        PlayRandomFeedback(m_viewWorld.bubbles, State().bubbleCursor, anchor);
    });
}

// The banner has its own chain, so that no other animation waits for it.
void FeedbackViewSystem::ShowAnnouncer() {
    const auto index = static_cast<size_t>(State().announcerTypeToShow);
    if (index >= m_viewWorld.announcers.size()) return;
    const auto completed = m_animations.Chain(ToAnimKey(State().targetContainerID)).AppendEmpty();
    const Handle<Object> place = GetFeedbackAnchor();
    m_animations.NewChain().AppendDelay(SecondsBeforeAnnouncer).After(completed).AppendCallback([this, index, place] {
        const auto isShown = [](const Handle<Object>& announcer) { return announcer && announcer->IsActive(); };
        const auto& announcers = m_viewWorld.announcers;
        if (!place || index >= announcers.size() || std::ranges::any_of(announcers, isShown)) return;
        announcers[index]->SetWorldPosition(place->WorldPosition());
        PlayFeedback(*announcers[index]);
    });
}

Handle<Object> FeedbackViewSystem::GetFeedbackAnchor() const {
    const Core::ContainerEntity& target = m_world.containerEntities[State().targetContainerID];
    if (target.containerType == ContainerType::Home) return m_table.SlotOf(target).Owner();
    return m_table.CardOf(State().targetCardID).Owner();
}

void FeedbackViewSystem::PlayRandomFeedback(Shows& shows, uint8_t& cursor, Handle<Object> anchor) {
    if (shows.empty() || !anchor) return;
    if (cursor >= shows.size()) {
        Core::Levels::Shuffle(shows, m_viewWorld.feedbackRandom, 1);
        cursor = 0;
    }
    Object& show = *shows[cursor++];
    if (show.IsActive()) return;
    show.SetWorldPosition(anchor->WorldPosition() + FeedbackEmojiOffset);
    PlayFeedback(show);
}

void FeedbackViewSystem::PlayFeedback(Object& show) {
    ++State().totalShows;
    show.SetActive(true);
    m_tweens.Call(show, show.Get<Engine::Animator>()->Current().length, [&show] { show.SetActive(false); });
}

}
