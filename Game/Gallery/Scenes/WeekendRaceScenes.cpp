#include "Game/Gallery/Scenes/WeekendRaceScenes.h"

#include "Engine/Application/Application.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/WeekendRace.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/LiveOps/LiveOpsService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

using namespace Services::Saves;
namespace GameWindowsNames = Services::Windows::GameWindowsNames;

namespace {

struct Boat {
    const char* name;
    int32_t lastSeen;  // `levels` when the player last looked at the race
    int32_t levels;
    int32_t place;  // 0 until the boat has finished
};
struct Race {
    const char* name;
    const Velmora::Windows::WindowId& window;
    std::vector<Boat> boats;  // the first boat is the player's
    bool isFinished = false;
    int32_t hoursLeft = 30;
};

const Race Races[] = {
    {"invitation", GameWindowsNames::WeekendRaceJoinPopup, {}},
    {"too late", GameWindowsNames::WeekendRaceJoinPopup, {}, false, 0},
    {"running",
     GameWindowsNames::WeekendRaceTable,
     {{"", 6, 9, 0}, {"Lotte", 7, 10, 0}, {"Ravi", 7, 7, 0}, {"Mia", 3, 5, 0}, {"Jonas", 3, 3, 0}}},
    {"the last one",  // the weekend is over, so no race follows this one
     GameWindowsNames::WeekendRaceTable,
     {{"", 2, 3, 0}, {"Lotte", 1, 1, 0}, {"Ravi", 5, 5, 0}, {"Mia", 3, 3, 0}, {"Jonas", 0, 0, 0}},
     false,
     0},
    {"over",
     GameWindowsNames::WeekendRaceTable,
     {{"", 9, 10, 0}, {"Lotte", 12, 12, 1}, {"Ravi", 11, 12, 2}, {"Mia", 9, 12, 3}, {"Jonas", 6, 6, 0}},
     true},
    {"prize",
     GameWindowsNames::WeekendRaceTable,
     {{"", 11, 12, 1}, {"Lotte", 11, 11, 0}, {"Ravi", 7, 7, 0}, {"Mia", 5, 5, 0}, {"Jonas", 3, 3, 0}},
     true},
};

std::shared_ptr<void> ShowRace(Engine::Application& to, const Race& race, const std::string& look) {
    to.templates.Create("Gallery/Stage", to.world.Root(), {{"look", look}});
    auto stage = std::make_shared<WindowStage>(to);
    auto& services = stage->Services();
    services.Get<Services::LiveOps::LiveOpsService>()
        .BootAsync(services.Get<Services::Configuration::LiveOpsConfig>(), services.All<Services::LiveOps::ILiveOps>())
        .Take();
    auto& saves = services.Get<UserDataService>();
    const Engine::UtcTime now = to.frame.Clock().UtcNow();
    const int32_t level = saves.Data<UserProgressData>().currentLevel = 40;
    auto& event = saves.Data<WeekendRaceEventData>();
    event = {.startDateTicks = now - std::chrono::hours(42),
             .endDateTicks = now + std::chrono::hours(race.hoursLeft),
             .currentStage = 2,
             .isTutorialShown = true,
             .isStarted = true};
    if (!race.boats.empty()) {
        const Boat& own = race.boats[0];
        event.activeRaceData = WeekendActiveRaceData{.playerStartLevel = level - own.levels,
                                                     .playerFinishPlace = own.place,
                                                     .playerLastSeenProgress = own.lastSeen,
                                                     .targetLevelsCount = 12,
                                                     .isFinished = race.isFinished,
                                                     .participantDatas = std::vector<WeekendRaceParticipantData>()};
        for (size_t i = 1; i < race.boats.size(); ++i) {
            const Boat& boat = race.boats[i];
            event.activeRaceData->participantDatas->push_back({.startDateTicks = now,
                                                               .finishPosition = boat.place,
                                                               .currentProgress = boat.levels,
                                                               .lastSeenProgress = boat.lastSeen,
                                                               .name = boat.name,
                                                               .minStageDuration = 100});
        }
    }
    stage->Open(Velmora::Windows::WindowId{race.window.ToString() + (look == "new" ? "_NewUi" : "")});
    return stage;
}

}

std::vector<Scene> WeekendRaceScenes() {
    std::vector<Scene> scenes;
    for (const std::string look : {"classic", "new"}) {
        for (const Race& race : Races) {
            scenes.push_back({"Events/Weekend race, " + std::string(race.name) + " " + look,
                              [&race, look](Engine::Application& to) { return ShowRace(to, race, look); },
                              "Boats race through the weekend"});
        }
    }
    return scenes;
}

}
