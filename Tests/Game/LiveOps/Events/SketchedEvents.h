#pragma once

#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Saves/Records/UserData.h"
#include "Game/Services/Time/Calendar.h"

// The clocks and records of the events that are still to be written, each as far as WeeklyEvent asks for them.
namespace Game::LiveOps {

using Services::Time::ToUtcInstant;
using std::chrono::seconds;

// The clocks of all players show UTC for it. A run that was won waits for its claim.
struct SketchedLavaQuest : WeeklyEvent {
    explicit SketchedLavaQuest(Engine::Container& c)
        : WeeklyEvent(c, "lava_quest", "[lava]", Configuration::FeatureFlags::LavaQuest) {}
    Saves::LavaQuestProfile& Quest() const { return Data().lavaQuestsProfile.profile; }

    EventRun Run() const override {
        const auto& event = Quest().cachedEventDomain;
        if (!event) return {};
        const UtcTime start = Services::Time::FromUnixSeconds(event->eventStartTimeUtcSeconds);
        return {{start, start + seconds(event->schedule->duration)}, !Quest().currentEventId.empty()};
    }
    std::optional<Period> FindPeriod(UtcTime now, double) const override {
        const auto& schedule = Get<Configuration::GameplayRemoteConfigs>().lavaQuestsConfig.events.at(0).schedule;
        return GetWeeklyPeriod(schedule.startConfig, schedule.duration, now, 0);
    }
    bool MayBegin(Occasion) const override {
        return LevelNumber() > Get<Configuration::GameplayRemoteConfigs>().lavaQuestsConfig.minLevel;
    }
    bool IsOwed() const override { return Quest().passedSteps >= Quest().cachedEventDomain->maxSteps; }
    void Begin(const Period& period) override {
        const auto& config = Get<Configuration::GameplayRemoteConfigs>().lavaQuestsConfig.events.at(0);
        Quest() = {.currentEventId = config.id,
                   .cachedEventDomain = Saves::LavaQuestEventDomainSaveData{
                       .id = config.id,
                       .maxSteps = config.maxSteps,
                       .schedule = Saves::LavaQuestScheduleSaveData{.duration = config.schedule.duration},
                       .eventStartTimeUtcSeconds = Services::Time::ToUnixSeconds(period.start)}};
    }
    void End() override { Quest().currentEventId.clear(); }
};

}
