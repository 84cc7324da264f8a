#include "Game/LiveOps/StarterOffer/StarterOfferLifecycleController.h"

#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::StarterOffer {

using enum OfferActivationResult;

StarterOfferTimer::StarterOfferTimer(Engine::Container& services)
    : OfferTimer(services, services.Get<StarterOfferNotifier>(), "[StarterOfferService] ") {}

bool StarterOfferTimer::StartTimer(int32_t durationSeconds) {
    const auto& saved = Data<Saves::StarterOfferData>();
    if (!OfferTimer::StartTimer(saved.lastTimeOfferShown, durationSeconds)) return false;
    m_logger.Debug("{0}Offer type: {1}, Show times: {2}", "[StarterOfferService] ", saved.offerType, saved.showTimesCount);
    return true;
}

StarterOfferLifecycleController::StarterOfferLifecycleController(Engine::Container& services)
    : OfferLifecycleController(services, services.Get<StarterOfferTimer>(), LogTag) {}

bool StarterOfferLifecycleController::IsAvailable() const {
    const bool isActive = HasActiveOfferShow();
    return OfferLifecycleController::IsAvailable(m_config.startAfterLevel, m_config.notPaid, isActive) &&
           (isActive || LevelNumber() <= m_config.finishAfterLevel) && !IsPurchased();
}

bool StarterOfferLifecycleController::HasActiveOfferShow() const {
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    const int32_t seconds = m_timer.SecondsSince(Saved().lastTimeOfferShown);
    return type && !Saved().lastTimeOfferShown.IsNever() && seconds > 0 && seconds < type->timerDuration;
}

OfferActivationResult StarterOfferLifecycleController::EvaluateActivation() const {
    const int32_t seconds = m_timer.SecondsSince(Saved().lastTimeOfferShown);
    if (seconds < 0 || !IsAvailable()) return NotActive;
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    if (type && seconds < type->timerDuration) return Continued;
    return FindNextShow() ? NewShow : NotActive;
}

std::optional<StarterOfferRewardProvider::Showable> StarterOfferLifecycleController::FindNextShow() const {
    if (Saved().lastTimeOfferShown.IsNever()) return m_rewards.TryGetFirstShowableOffer();
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    if (!type) return std::nullopt;
    const int64_t pauseEnd = int64_t(type->timerDuration) + type->offerCooldown;
    if (m_timer.SecondsSince(Saved().lastTimeOfferShown) <= pauseEnd) return std::nullopt;
    const auto following = [this](int32_t index) { return m_rewards.GetNextAvailableOfferTypeIndex(index); };
    for (int32_t next = following(Saved().offerType); next >= 0; next = following(next)) {
        // A pack of which no content fits the player would sell nothing.
        const std::string contentId = m_rewards.GetValidContentIdFor(next);
        if (!contentId.empty()) return StarterOfferRewardProvider::Showable{next, contentId};
        if (next == Saved().offerType) break;  // once round
    }
    return std::nullopt;
}

OfferActivationResult StarterOfferLifecycleController::TryActivate() {
    RepairSavedOfferType();
    const auto result = EvaluateActivation();
    if (result == NewShow) StartShow(*FindNextShow());
    if (result == Continued) RestoreContent();
    if (result == NotActive) FinishIfLast();
    return result;
}

// The configuration may have lost the pack that was on offer.
void StarterOfferLifecycleController::RepairSavedOfferType() {
    if (Saved().lastTimeOfferShown.IsNever() || m_rewards.GetCurrentOfferTypeConfig()) return;
    const auto first = m_rewards.TryGetFirstShowableOffer();
    if (!first) return;
    m_logger.Warning("{0} Saved offerType {1} no longer resolves in starterOfferConfig, repaired to {2} (contentId '{3}')",
                     LogTag, Saved().offerType, first->offerType, first->contentId);
    Saved().offerType = first->offerType;
    Saved().contentId = first->contentId;
    Save();
}

void StarterOfferLifecycleController::RestoreContent() {
    if (m_rewards.HasContentWithId(Saved().contentId.value_or(""))) return;
    const std::string contentId = m_rewards.GetValidContentIdFor(Saved().offerType);
    if (contentId.empty()) return;
    Saved().contentId = contentId;
    Save();
}

void StarterOfferLifecycleController::StartShow(const StarterOfferRewardProvider::Showable& offer) {
    Saved().offerType = offer.offerType;
    Saved().contentId = offer.contentId;
    ++Saved().showTimesCount;
    Saved().lastTimeOfferShown = *m_timer.CurrentTime();
    Save();
}

void StarterOfferLifecycleController::FinishIfLast() {
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    const bool isOver = type && !Saved().lastTimeOfferShown.IsNever() &&
                        m_timer.SecondsSince(Saved().lastTimeOfferShown) >= type->timerDuration;
    const bool isNoted = Saved().finishReasonType == static_cast<int32_t>(OfferFinishReason::Expired);
    if (isOver && !isNoted && m_rewards.GetNextAvailableOfferTypeIndex(Saved().offerType) < 0) {
        FinishOfferShow(OfferFinishReason::Expired);
    }
}

}
