#include "Game/Session/Coordinators/CascadeEventsHook.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"

namespace Game::Session::Coordinators {

using Board::CascadeEventType;

bool CascadeEventsHook::IsAvailable() const {
    const auto* events = Services().Try<Board::ICascadeEventStatus>();
    const int32_t level = Get<Game::Services::Saves::UserDataService>().LevelNumber();
    return events && events->IsAvailableForLevel(level);
}

Board::ICascadeEventProgressTrigger* CascadeEventsHook::Trigger() const {
    return IsAvailable() ? Services().Try<Board::ICascadeEventProgressTrigger>() : nullptr;
}

bool CascadeEventsHook::CanEarn(CascadeEventType type) const {
    const auto* events = Services().Try<Board::ICascadeEventStatus>();
    if (!events || !events->HasActiveEvent()) return false;
    const auto event = events->GetActiveEventContext();
    return event.activeEventType == type && event.canClaimEventTokens;
}

void CascadeEventsHook::OnLevelEnter() {
    if (auto* trigger = Trigger()) trigger->OnLevelEnter();
}
void CascadeEventsHook::OnLevelStarted() {
    if (auto* trigger = Trigger()) trigger->OnLevelStarted();
}
void CascadeEventsHook::OnLevelRestarted() {
    if (auto* trigger = Trigger()) trigger->OnLevelRestarted();
}
void CascadeEventsHook::OnLevelExit() {
    if (auto* trigger = Trigger()) trigger->OnLevelExit();
}
void CascadeEventsHook::OnLevelCompleted(bool noRestarts) {
    if (auto* trigger = Trigger()) trigger->OnLevelCompleted(noRestarts);
}

void CascadeEventsHook::OnCategoryCompleted(bool noRestarts) {
    if (!CanEarn(CascadeEventType::CategoryChallenge)) return;
    if (auto* trigger = Trigger()) trigger->OnEventTokenEarned(noRestarts);
}
void CascadeEventsHook::OnGoldenCardBonusActivated(bool noRestarts) {
    if (!CanEarn(CascadeEventType::GoldRush)) return;
    if (auto* trigger = Trigger()) trigger->OnEventTokenEarned(noRestarts);
}

bool CascadeEventsHook::ShouldStripGoldenCards() const { return !CanEarn(CascadeEventType::GoldRush); }

std::optional<int32_t> CascadeEventsHook::TryGetGoldRushGoldenCardAmount(int32_t levelDifficulty) const {
    const auto& amounts = Get<Game::Services::Configuration::CascadeEventsConfig>().goldCardsPerDifficulty;
    if (!CanEarn(CascadeEventType::GoldRush) || amounts.empty()) return std::nullopt;
    return amounts[static_cast<size_t>(std::clamp<int64_t>(levelDifficulty, 0, std::ssize(amounts) - 1))];
}

}
