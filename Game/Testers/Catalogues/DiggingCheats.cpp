#include "Game/LiveOps/Digging/DiggingUiHelper.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageController.h"
#include "Game/Testers/Catalogues/Catalogues.h"

namespace Game::Testers {

using namespace LiveOps::Digging;
using Services::Saves::DiggingEventData;
using Services::Saves::DiggingTutorialData;
using Services::Saves::UserDataService;

static constexpr int32_t TokenStep = 10;

static Engine::Task<> OpenEvent(Tester& t) {
    t.Get<DiggingService>().StartNow();
    co_await t.Get<DiggingStageJsonLoader>().EnsureLoadedAsync();
    t.Get<DiggingStageController>().EnsureStageGenerated();
    t.ConsoleHidden.Fire();
    co_await t.Get<DiggingUiHelper>().ShowDiggingScreen("cheat");
}

static void ResetProgress(Tester& t) {
    auto& data = t.Get<UserDataService>();
    // Keeps the tokens that are owed to the player. They are added in the next event.
    data.Data<DiggingEventData>() = {.owedTokens = data.Data<DiggingEventData>().owedTokens};
    data.Data<DiggingTutorialData>() = {};
    data.SavePlayerData();
    t.Get<DiggingService>().UpdateRun();
}

static void CompleteStage(Tester& t) {
    auto& ground = t.Get<DiggingStageController>();
    ground.EnsureStageGenerated();
    auto& state = t.Get<UserDataService>().Data<DiggingEventData>().currentStageState;
    if (!state || state->isCompleted) return;
    state->cellOpened.assign(state->cellOpened.size(), true);
    for (auto& object : state->hiddenObjects) object.isFound = true;
    ground.CompleteCurrentStage();
}

static void PreviousStage(Tester& t) {
    auto& event = t.Get<UserDataService>().Data<DiggingEventData>();
    if (event.currentStage <= 1) return;
    --event.currentStage;
    event.currentStageState.reset();
    t.Get<UserDataService>().SavePlayerData();
    t.Get<DiggingStageController>().EnsureStageGenerated();
}

static constexpr Cheat Digging[] = {
    {"Debug: open event", [](Tester& t) { t.Start(OpenEvent(t)); }},
    {"Reset progress", ResetProgress},
    {"Finish event", [](Tester& t) { t.Get<DiggingService>().Finish(); }},
    {"Add 10 shovels", [](Tester& t) { t.Get<DiggingService>().AddTokens(TokenStep, "cheat", "", ""); }},
    {"Remove 10 shovels", [](Tester& t) { t.Get<DiggingService>().TrySpendTokens(TokenStep, "cheat", ""); }},
    {"Complete stage", CompleteStage},
    {"Previous stage", PreviousStage},
};

CheatCatalog DiggingCheats() { return {CheatGroup::Digging, Digging}; }

}
