#pragma once

#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/Services/Configuration/Sections/Events.h"
#include "Game/Services/LiveOps/IDiggingFeatureService.h"
#include "Game/Services/LiveOps/IDiggingTokenProcessor.h"
#include "Game/Services/Saves/Records/Digging.h"
#include "Game/Session/LevelLifecycleService.h"

namespace Game::LiveOps::Digging {

// Every tap on the ground costs a spade. They come with the beginning of the event, with won levels and from the store, and are
// gone when it ends.
class DiggingService : public WeeklyEvent,
                       public Services::LiveOps::IDiggingFeatureService,
                       public Services::LiveOps::IDiggingTokenProcessor,
                       public Session::IRewardsCollectHandler {
public:
    explicit DiggingService(Engine::Container& services);

    bool IsCompleted() const { return Event().isCompleted; }
    bool IsFirstShowReady() const override { return IsRunning() && !IsCompleted() && !Event().isFirstShowDone; }
    Task<> RunMainMenuFlow() override;

    int32_t Tokens() const { return Event().tokens; }
    void AddTokens(int32_t amount, const std::string& placement, const std::string& contentId,
                   const std::string& tokenSource) override;
    bool TrySpendTokens(int32_t amount, const std::string& placement, const std::string& reason);

    // What a won level brings.
    void Collect() override;

private:
    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const override;
    bool MayBegin(Occasion occasion) const override;
    void Begin(const Period& period) override;
    void End() override;

    const Configuration::DiggingConfig& Config() const { return Get<Configuration::DiggingConfig>(); }
    Saves::DiggingEventData& Event() const { return Data<Saves::DiggingEventData>(); }
};

}
