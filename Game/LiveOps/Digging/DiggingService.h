#pragma once

#include "Engine/Composition/ServiceTasks.h"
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

// Every tap on the ground costs a spade. They come with the beginning of the event, with won levels and from the store, and are
// gone when it ends. The first time, the event opens by itself.
class DiggingService : public WeeklyEvent,
                       public Services::LiveOps::IDiggingFeatureService,
                       public Services::LiveOps::IDiggingTokenProcessor,
                       public Services::LiveOps::DiggingWinScreenRewardProvider,
                       public Services::Rewards::IRewardProcessor,
                       public Session::IRewardsCollectHandler {
public:
    explicit DiggingService(Engine::Container& services);

    // The stages are downloaded while it runs.
    Task<> EnableAsync() override;
    Task<> DisableAsync() override;

    bool IsCompleted() const { return Event().isCompleted; }
    // Whether the player can dig, or look at what they have dug.
    bool CanEnter() const;
    // Whether there is something left to dig for.
    bool IsWidgetAvailable() const { return CanEnter() && !IsCompleted(); }
    bool IsFirstShowReady() const override { return IsWidgetAvailable() && !Event().isFirstShowDone; }
    Task<> RunMainMenuFlow() override;
    bool IsTutorialShown() const { return Data<Saves::DiggingTutorialData>().isTutorialShown; }
    void MarkTutorialShown();
    std::string EventId() const { return RunId("digging"); }

    // Amounts stay as they were when the event began.
    int32_t TokenAmountWin() const;
    int32_t TokenAmountTutorial() const;
    int32_t TokenOfferAmount() const;
    bool IsTokenOfferEnabled() const { return Config().PrimaryOffer() && Config().PrimaryOffer()->enable; }

    int32_t Tokens() const { return Event().tokens; }
    // Some came or went.
    Engine::Signal<> OnTokensChanged;
    void AddTokens(int32_t amount, const std::string& placement, const std::string& contentId,
                   const std::string& tokenSource) override;
    void KeepTokens(int32_t amount, const std::string& placement, const std::string& contentId,
                    const std::string& tokenSource) override;
    void EnsureAtLeast(int32_t amount) { AddTokens(amount - Tokens(), "main", "", ""); }
    bool TrySpendTokens(int32_t amount, const std::string& placement, const std::string& reason);

    // What a won level brings.
    void Collect() override;
    bool IsRewardAvailable() const override;
    int32_t RewardAmount() const override { return IsRewardAvailable() ? TokenAmountWin() : 0; }

    // Spades among other rewards, such as those of a pack.
    std::vector<Services::Rewards::RewardType> RewardTypes() const override {
        return {Services::Rewards::RewardType::DiggingTokens};
    }
    void Process(const Services::Rewards::GameRewardEntry& reward, const Services::Rewards::RewardContext& context) override;
    Services::Rewards::RewardBalance GetBalance(Services::Rewards::RewardType) const override { return {.count = Tokens()}; }
    bool TrySpend(const Services::Rewards::GameRewardEntry& reward,
                  const Services::Rewards::RewardSpendContext& context) override {
        return TrySpendTokens(reward.amount, context.placement, context.reason);
    }

    // For testers: a run that lasts a day, and the end of one.
    void StartNow();
    void Finish() { Leave(); }

private:
    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const override;
    bool MayBegin(Occasion occasion) const override;
    bool IsOwed() const override;
    void Begin(const Period& period) override;
    void End() override;
    void OnHome() override;

    bool BringsTokens() const;
    // Gives what was paid for while nobody could dig.
    void PayOwedTokens();
    void LoadStages();

    const Configuration::DiggingConfig& Config() const { return Get<Configuration::DiggingConfig>(); }
    Saves::DiggingEventData& Event() const { return Data<Saves::DiggingEventData>(); }

    Engine::Subscription m_changed = Changed.Subscribe([this] { PayOwedTokens(); });
    Engine::ServiceTasks m_loading{Services()};
};

}
