#include "Game/LiveOps/StarterOffer/StarterOfferLifecycleController.h"

#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::StarterOffer {

using enum OfferActivationResult;
using std::chrono::seconds;

bool StarterOfferLifecycleController::IsAvailable() const {
    const bool isActive = HasActiveOfferShow();
    return MeetsConditions(m_config.startAfterLevel, m_config.notPaid, isActive) &&
           (isActive || LevelNumber() <= m_config.finishAfterLevel) && !IsPurchased();
}

int32_t StarterOfferLifecycleController::SecondsSinceLastShow() const {
    const auto now = Now();
    if (!now) return -1;
    const int64_t passed = std::chrono::duration_cast<seconds>(*now - Saved().lastTimeOfferShown.Utc()).count();
    return static_cast<int32_t>(std::clamp<int64_t>(passed, INT32_MIN, INT32_MAX));
}

bool StarterOfferLifecycleController::HasActiveOfferShow() const {
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    const int32_t passed = SecondsSinceLastShow();
    return type && !Saved().lastTimeOfferShown.IsNever() && passed > 0 && passed < type->timerDuration;
}

std::optional<OfferShow> StarterOfferLifecycleController::GetShow() const {
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    if (!type) return std::nullopt;
    return OfferShow{Saved().lastTimeOfferShown.Utc(), seconds(type->timerDuration)};
}

bool StarterOfferLifecycleController::StartTimer() {
    if (!Offer::StartTimer()) return false;
    m_logger.Debug("{0}Offer type: {1}, Show times: {2}", TimerLog, Saved().offerType, Saved().showTimesCount);
    return true;
}

OfferActivationResult StarterOfferLifecycleController::EvaluateActivation() const {
    const int32_t passed = SecondsSinceLastShow();
    if (passed < 0 || !IsAvailable()) return NotActive;
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    if (type && passed < type->timerDuration) return Continued;
    return FindNextShow() ? NewShow : NotActive;
}

std::optional<StarterOfferRewardProvider::Showable> StarterOfferLifecycleController::FindNextShow() const {
    if (Saved().lastTimeOfferShown.IsNever()) return m_rewards.TryGetFirstShowableOffer();
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    if (!type) return std::nullopt;
    const int64_t pauseEnd = int64_t(type->timerDuration) + type->offerCooldown;
    if (SecondsSinceLastShow() <= pauseEnd) return std::nullopt;
    const auto following = [this](int32_t index) { return m_rewards.GetNextAvailableOfferTypeIndex(index); };
    for (int32_t next = following(Saved().offerType); next >= 0; next = following(next)) {
        const std::string contentId = m_rewards.GetValidContentIdFor(next);
        if (!contentId.empty()) return StarterOfferRewardProvider::Showable{next, contentId};
        if (next == Saved().offerType) break;  // all packs have been checked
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
    Saved().lastTimeOfferShown = *Now();
    Save();
}

void StarterOfferLifecycleController::FinishIfLast() {
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    const bool isOver = type && !Saved().lastTimeOfferShown.IsNever() && SecondsSinceLastShow() >= type->timerDuration;
    const bool isNoted = Saved().finishReasonType == static_cast<int32_t>(OfferFinishReason::Expired);
    if (isOver && !isNoted && m_rewards.GetNextAvailableOfferTypeIndex(Saved().offerType) < 0) {
        FinishOfferShow(OfferFinishReason::Expired);
    }
}

}
