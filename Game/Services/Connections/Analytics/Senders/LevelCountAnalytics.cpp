#include "Game/Services/Connections/Analytics/Senders/LevelCountAnalytics.h"

#include "Game/Services/Content/Levels/LevelCounterService.h"

namespace Game::Services::Analytics::inline Senders {

using namespace AnalyticsParams;
using Levels::LevelAttempt;
using Levels::LevelCounterService;

static EventParams Describe(std::string_view eventName, const LevelAttempt& attempt) {
    return EventParams(eventName, {{LevelType, "standard"},
                                   {"level_status", attempt.attemptNum == 0 ? "new" : "old"},
                                   {"level_id", attempt.levelNum},
                                   {"level_num", attempt.levelNum},
                                   {"level_attempt_num", attempt.attemptNum},
                                   {Placement, attempt.placement}});
}

LevelCountAnalytics::LevelCountAnalytics(Engine::Container& services) : AnalyticsSender(services) {
    auto& levels = Get<LevelCounterService>();
    m_started = levels.levelStarted.Subscribe(
        [this](const LevelAttempt& attempt) { Send(Describe(AnalyticsEvents::StartLevel, attempt)); });
    m_finished = levels.levelFinished.Subscribe([this](const LevelAttempt& attempt) {
        EventParams event = Describe(AnalyticsEvents::FinishLevel, attempt);
        event.Add(TimeToStepKey, attempt.playLimitLeft)
            .Add(AnalyticsParams::LevelResult, attempt.result)
            .Add(LocaleName, "en");
        if (attempt.result != "win") event.Add(Reason, attempt.reason);
        Send(event);
    });
}

}
