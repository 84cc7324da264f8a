#include "Game/LiveOps/WeekendRace/WeekendRaceSystem.h"
#include "Game/Services/Foundation/Saves/Records/WeekendRace.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Testers/Catalogues/Catalogues.h"

namespace Game::Testers {

namespace {

using LiveOps::WeekendRace::WeekendRaceSystem;
using Services::Saves::UserDataService;
using Services::Saves::WeekendRaceEventData;

// While `isForced` is set, WeekendRaceSystem ignores the schedule and ends the event after three hours. The flag stays
// set after that, so no scheduled event begins until the player's save is reset.
void RegisterRaceDebug(Tester& t) {
    const auto now = t.Get<WeekendRaceSystem>().CurrentTime();
    if (!now) return;
    const Engine::UtcTime start = *now + std::chrono::minutes(1);
    auto& event = t.Get<UserDataService>().Data<WeekendRaceEventData>();
    event = {.startDateTicks = start,
             .endDateTicks = start,
             .isForced = true,
             .isTutorialShown = event.isTutorialShown,
             .utcDelta = static_cast<int32_t>(LiveOps::GetUtcOffsetHours(start))};
    t.Get<UserDataService>().SavePlayerData();
    t.Get<WeekendRaceSystem>().RaceChanged.Fire();
}

template <int32_t Place>
void FinishRaceDebug(Tester& t) {
    auto& system = t.Get<WeekendRaceSystem>();
    auto& race = t.Get<UserDataService>().Data<WeekendRaceEventData>().activeRaceData;
    if (!system.CurrentTime() || !race || !race->participantDatas) return;
    race->playerFinishPlace = Place;
    race->playerStartLevel -= race->targetLevelsCount;
    int32_t place = 0;
    for (auto& bot : *race->participantDatas) {
        if (++place == Place) ++place;
        bot.finishPosition = place;
        bot.currentProgress = race->targetLevelsCount;
    }
    system.UpdateData();
}

constexpr Cheat WeekendRace[] = {
    {"[WeekendRace] Register Race in 1 min.", RegisterRaceDebug}, {"[WeekendRace] Finish at 1 place", FinishRaceDebug<1>},
    {"[WeekendRace] Finish at 2 place", FinishRaceDebug<2>},      {"[WeekendRace] Finish at 3 place", FinishRaceDebug<3>},
    {"[WeekendRace] Finish at last place", FinishRaceDebug<5>},
};

}

CheatCatalog WeekendRaceCheats() { return {CheatGroup::WeekendRace, WeekendRace}; }

}
