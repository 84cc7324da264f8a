#include "Game/LiveOps/EndlessTreasure/EndlessTreasureRewardProvider.h"

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::LiveOps::EndlessTreasure {

using Services::Texts::EqualIgnoringCase;

EndlessTreasureStepKind ParseStepKind(std::string_view type) {
    using enum EndlessTreasureStepKind;
    return EqualIgnoringCase(type, "paid") ? Paid : EqualIgnoringCase(type, "rewarded") ? Rewarded : Free;
}

EndlessTreasureScreenType ParseScreenType(std::string_view type) {
    return EqualIgnoringCase(type, "type2") ? EndlessTreasureScreenType::Extended : EndlessTreasureScreenType::Compact;
}

static bool Sells(const TreasureAwardConfig& step, std::string_view productId) {
    return !productId.empty() && ParseStepKind(step.type) == EndlessTreasureStepKind::Paid &&
           EqualIgnoringCase(step.id, productId);
}

std::span<const EndlessTreasureStepViewData> EndlessTreasurePopupState::VisibleSteps() const {
    const size_t first = std::min(static_cast<size_t>(std::max(currentStepIndex, 0)), allSteps.size());
    return std::span(allSteps).subspan(first, std::min(allSteps.size() - first, static_cast<size_t>(visibleStepCount)));
}

float EndlessTreasurePopupState::Fill() const {
    if (!resourceEnabled || currentResourceTarget < 1) return 0;
    return std::clamp(static_cast<float>(resourceProgress) / static_cast<float>(currentResourceTarget), 0.0f, 1.0f);
}

// ---- The active chain

const EndlessTreasureEventConfig* EndlessTreasureRewardProvider::ActiveEvent() const {
    if (m_config.events.empty()) return nullptr;
    return &m_config.events[static_cast<size_t>(std::max(Treasure().activeEventIndex, 0)) % m_config.events.size()];
}

int32_t EndlessTreasureRewardProvider::NextEventIndex() const {
    const int32_t last = Treasure().activeEventIndex;
    return last < 0 || m_config.events.empty() ? 0 : (last + 1) % static_cast<int32_t>(m_config.events.size());
}

bool EndlessTreasureRewardProvider::HasEvents() const {
    return std::ranges::any_of(m_config.events, [](const auto& event) { return !event.treasureAwards.empty(); });
}

EndlessTreasureScreenType EndlessTreasureRewardProvider::EffectiveScreenType() const {
    const auto* event = ActiveEvent();
    return m_screenTypeOverride ? *m_screenTypeOverride : ParseScreenType(event ? event->eventScreenType : "");
}

// ---- Steps

std::vector<GameRewardEntry> EndlessTreasureRewardProvider::GetEffectiveStepRewards(const TreasureAwardConfig& step) const {
    const size_t most = EffectiveScreenType() == EndlessTreasureScreenType::Extended ? 3 : 5;
    std::vector<GameRewardEntry> rewards;
    for (const GameRewardEntry& reward : step.rewards) {
        const bool isKnown = std::ranges::find(rewards, reward.type, &GameRewardEntry::type) != rewards.end();
        if (reward.amount > 0 && !isKnown && rewards.size() < most) rewards.push_back(reward);
    }
    return rewards;
}

std::vector<const TreasureAwardConfig*> EndlessTreasureRewardProvider::EffectiveSteps() const {
    std::vector<const TreasureAwardConfig*> steps;
    if (const auto* event = ActiveEvent()) {
        for (const auto& step : event->treasureAwards) {
            if (!GetEffectiveStepRewards(step).empty()) steps.push_back(&step);
        }
    }
    return steps;
}

const TreasureAwardConfig* EndlessTreasureRewardProvider::GetStepConfig(int32_t index) const {
    const auto steps = EffectiveSteps();
    return index >= 0 && index < std::ssize(steps) ? steps[static_cast<size_t>(index)] : nullptr;
}

void EndlessTreasureRewardProvider::AdvanceCurrentStep(const TreasureAwardConfig& step) {
    auto& treasure = Treasure();
    ++treasure.currentStepIndex;
    treasure.resourceProgress += std::max(step.resource, 0);
    const auto* event = ActiveEvent();
    if (treasure.pendingResourceRewardIndex >= 0 || !event || !event->resourceEnable) return;
    const auto* award = GetCurrentResourceAward();
    if (award && treasure.resourceProgress >= award->resourceTarget) {
        treasure.pendingResourceRewardIndex = treasure.currentResourceRewardIndex;
    }
}

const ResourceAwardConfig* EndlessTreasureRewardProvider::GetCurrentResourceAward() const {
    const auto* event = ActiveEvent();
    const int32_t index = Treasure().currentResourceRewardIndex;
    return event && index >= 0 && index < std::ssize(event->resourceAwards)
               ? &event->resourceAwards[static_cast<size_t>(index)]
               : nullptr;
}

// ---- Products

const TreasureAwardConfig* EndlessTreasureRewardProvider::FindPaidAward(std::string_view productId) const {
    const auto steps = EffectiveSteps();
    const auto sells = [&](const auto* step) { return Sells(*step, productId); };
    for (int32_t index = Treasure().currentStepIndex; index >= 0; --index) {
        if (index < std::ssize(steps) && sells(steps[static_cast<size_t>(index)])) return steps[static_cast<size_t>(index)];
    }
    const auto first = std::ranges::find_if(steps, sells);
    return first == steps.end() ? nullptr : *first;
}

const TreasureAwardConfig* EndlessTreasureRewardProvider::FindPaidAwardOfAnyEvent(std::string_view productId) const {
    if (const auto* step = FindPaidAward(productId)) return step;
    for (const auto& event : m_config.events) {
        for (const auto& step : event.treasureAwards) {
            if (Sells(step, productId) && !GetEffectiveStepRewards(step).empty()) return &step;
        }
    }
    return nullptr;
}

std::vector<GameRewardEntry> EndlessTreasureRewardProvider::GetPackContent(std::string_view packId,
                                                                           Services::Purchases::ContentId) const {
    const auto* step = FindPaidAward(packId);
    return step ? GetEffectiveStepRewards(*step) : std::vector<GameRewardEntry>();
}

}
