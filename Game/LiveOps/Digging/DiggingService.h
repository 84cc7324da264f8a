#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/Events/DownloadRetry.h"
#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Digging.h"
#include "Game/Services/Interface/LiveOps/DiggingWinScreenRewardProvider.h"
#include "Game/Services/Interface/LiveOps/IDiggingFeatureService.h"
#include "Game/Services/Interface/LiveOps/IDiggingTokenProcessor.h"
#include "Game/Session/LevelLifecycleService.h"

namespace Game::LiveOps::Digging {

// A weekly event in which the player digs for objects on a beach. Each dig costs a spade, which the code calls a token.
// The digging screen opens automatically only once for each player, not every week.
class DiggingService : public WeeklyEvent,
                       public Services::LiveOps::IDiggingFeatureService,
                       public Services::LiveOps::IDiggingTokenProcessor,
                       public Services::LiveOps::DiggingWinScreenRewardProvider,
                       public Services::Rewards::IRewardProcessor,
                       public Session::IRewardsCollectHandler {
public:
    explicit DiggingService(Engine::Container& services);

    Task<> EnableAsync() override;
    Task<> DisableAsync() override;

    bool IsCompleted() const { return Event().isCompleted; }
    // Whether the event is running and its stages have been downloaded.
    bool CanEnter() const;
    bool IsWidgetAvailable() const { return CanEnter() && !IsCompleted(); }
    bool IsFirstShowReady() const override { return IsWidgetAvailable() && !Event().isFirstShowDone; }
    Task<> RunMainMenuFlow() override;
    bool IsTutorialShown() const { return Data<Saves::DiggingTutorialData>().isTutorialShown; }
    void MarkTutorialShown();
    std::string EventId() const { return RunId("digging"); }

    // A running event keeps these amounts, even if the configuration changes.
    int32_t TokenAmountWin() const;
    int32_t TokenAmountTutorial() const;
    int32_t TokenOfferAmount() const;
    bool IsTokenOfferEnabled() const { return Config().PrimaryOffer() && Config().PrimaryOffer()->enable; }

    int32_t Tokens() const { return Event().tokens; }
    Engine::Signal<> OnTokensChanged;
    void AddTokens(int32_t amount, const std::string& placement, const std::string& contentId,
                   const std::string& tokenSource) override;
    void AddTokensNowOrLater(int32_t amount, const std::string& placement, const std::string& contentId,
                             const std::string& tokenSource) override;
    void EnsureAtLeast(int32_t amount) { AddTokens(amount - Tokens(), "main", "", ""); }
    bool TrySpendTokens(int32_t amount, const std::string& placement, const std::string& reason);

    // The spades for a won level. The win screen shows `RewardAmount`, which is 0 until the player has seen the
    // tutorial, and after a win that has given no spades because the event began during the level.
    void Collect() override;
    bool IsRewardAvailable() const override;
    int32_t RewardAmount() const override { return IsRewardAvailable() ? TokenAmountWin() : 0; }

    std::vector<Services::Rewards::RewardType> RewardTypes() const override {
        return {Services::Rewards::RewardType::DiggingTokens};
    }
    void Process(const Services::Rewards::GameRewardEntry& reward, const Services::Rewards::RewardContext& context) override;
    Services::Rewards::RewardBalance GetBalance(Services::Rewards::RewardType) const override { return {.count = Tokens()}; }
    bool TrySpend(const Services::Rewards::GameRewardEntry& reward,
                  const Services::Rewards::RewardSpendContext& context) override {
        return TrySpendTokens(reward.amount, context.placement, context.reason);
    }

    // For testers.
    void StartNow();
    void Finish() { Leave(); }

private:
    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const override;
    bool MayBegin(Occasion occasion) const override;
    bool ContinuesAfterTimeUp() const override;
    void Begin(const Period& period) override;
    void End() override;
    void OnHome() override { RetryDownload(); }

    bool WinsGiveTokens() const;
    // Gives the spades that were kept because the player could not dig when they arrived, for example after a purchase.
    void GiveOwedTokens();
    void LoadStages();
    void RetryDownload();

    const Configuration::DiggingConfig& Config() const { return Get<Configuration::DiggingConfig>(); }
    Saves::DiggingEventData& Event() const { return Data<Saves::DiggingEventData>(); }

    bool m_hasWinGivenTokens = false;  // the latest win
    Engine::Subscription m_changed = Changed.Subscribe([this] { GiveOwedTokens(); });
    DownloadRetry m_retry{Services(), [this] { RetryDownload(); }};
    Engine::ServiceTasks m_loading{Services()};
};

}
