#include "Game/Session/Coordinators/AdBreakCoordinator.h"

#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Player/Economy/PaidRestoreStockService.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Session/LogFailure.h"

namespace Game::Session::Coordinators {

using namespace Services::Ads;

Engine::Task<> AdBreakAnimationDelay::WaitBeforeAdBreak() {
    auto& frame = Get<Engine::Frame>();
    co_await frame.Next();
    co_await frame.Until([this] { return !m_rules || !m_rules->HasPlayingAnimations(); });
}

AdBreakCoordinator::AdBreakCoordinator(Engine::Container& services, const Core::CoreGameplayController& rules)
    : ServiceUser(services), m_rules(rules), m_breaks(Get<Engine::Frame>().Errors()) {
    Get<AdBreakAnimationDelay>().AttachGameplay(rules);
}

AdBreakCoordinator::~AdBreakCoordinator() { Get<AdBreakAnimationDelay>().DetachGameplay(); }

void AdBreakCoordinator::Handle(AdBreakTriggerType trigger) {
    auto* breaks = Services().Try<IAdsBreakService>();
    if (!breaks) return;
    const bool isPaid = trigger == AdBreakTriggerType::RestoreStock &&
                        !Get<Game::Services::Economy::PaidRestoreStockService>().IsLastFinishedRestoreFree();
    AdBreakPayload payload{Get<IAdsFlowService>().GetAdsShowPayload(isPaid ? "paid_restore_stock" : "in_game")};
    payload.levelRemainingStepsPercent = GetRemainingStepsPercent();
    payload.levelDifficulty = Get<Game::Services::Levels::ILevelProvider>().LevelDifficulty();
    m_breaks.Run(LogFailure(Get<Velmora::Logging::IGlobalLogger>(), "Unhandled exception in AdBreakCoordinator",
                            breaks->TryShowAdBreak(trigger, std::move(payload))));
}

int32_t AdBreakCoordinator::GetRemainingStepsPercent() const {
    const int32_t limit = m_rules.GetStepsLimit();
    return limit < 1 ? 0 : m_rules.CurrentStepsCount() * 100 / limit;
}

}
