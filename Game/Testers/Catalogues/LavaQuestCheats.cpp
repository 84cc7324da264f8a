#include "Game/LiveOps/LavaQuest/LavaQuestService.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/ConsoleVariables.h"

namespace Game::Testers {

namespace {

using LiveOps::LavaQuest::LavaQuestService;

LavaQuestService& Quest(Tester& t) { return t.Get<LavaQuestService>(); }
Services::Saves::LavaQuestProfile& Profile(Tester& t) {
    return t.Get<Services::Saves::UserDataService>().Data<Services::Saves::LavaQuestsProfile>().profile;
}

void SetPassedSteps(Tester& t, int32_t steps) {
    const int32_t most = Quest(t).CurrentEventMaxSteps();
    if (most <= 0) return;
    Profile(t).passedSteps = std::clamp(steps, 0, most);
    Quest(t).Refresh();
}

// Adding a cooldown ends the active run, because there is no run during a cooldown.
void AddCooldown(Tester& t, int32_t seconds) {
    if (seconds > 0 && Profile(t).isRunActive) {
        Profile(t).isRunActive = false;
        Profile(t).passedSteps = 0;
    }
    Quest(t).AddCooldown(seconds);
}

bool HasStepsLeft(Tester& t) { return Quest(t).PassedSteps() < Quest(t).CurrentEventMaxSteps(); }

void RegenerateBots(Tester& t) {
    if (Profile(t).currentEventId.empty()) {
        return t.Log("[LavaQuestCheatService] Cannot regenerate bots: no active Lava Quest event.");
    }
    Quest(t).PrepareRun(t.Get<Varialbles>().LavaQuestRegenerateSeed.Value());
    Quest(t).Refresh();
}

void ResaveConfig(Tester& t) {
    const std::string id = Profile(t).currentEventId;
    if (id.empty()) return t.Log("[LavaQuestCheatService] Cannot resave config: no active Lava Quest event.");
    if (Quest(t).Restart(LavaQuestService::Settings::New)) return;
    t.Log("[LavaQuestCheatService] Cannot resave config: event '{0}' not found in remote config.", id);
}

void LogQuestData(Tester& t) {
    const auto& quest = Profile(t);
    if (quest.currentEventId.empty()) return t.Log("[LavaQuestCheatService] No active Lava Quest event.");
    t.Log(
        "[LavaQuestCheatService] Event: {0} | Stage: {1} | MaxSteps: {2} | PassedSteps: {3} | IsRunActive: {4} | Seed: {5}",
        quest.currentEventId, quest.stage, Quest(t).CurrentEventMaxSteps(), quest.passedSteps, quest.isRunActive,
        quest.seed);
    std::string icons;
    for (const std::string& icon : Quest(t).GetCurrentBotIcons()) icons += (icons.empty() ? "" : ", ") + icon;
    const auto& event = quest.cachedEventDomain;
    t.Log("[LavaQuestCheatService] BotIconsAmount: {0} | CurrentBotIcons: [{1}]",
          event && event->botsSettings ? event->botsSettings->botIconsAmount : 0, icons);
    if (quest.botsDataAtStep.empty()) t.Log("[LavaQuestCheatService] No bots data generated yet.");
    for (const auto& step : quest.botsDataAtStep) {
        t.Log("[LavaQuestCheatService] Step {0}: Bots={1} | IconSeed={2} | AnimationSeed={3}", step.step, step.totalAmount,
              step.iconSeed, step.animationSeed);
    }
}

constexpr Cheat LavaQuest[] = {
    {"Increase PassedSteps by 1", [](Tester& t) { SetPassedSteps(t, Profile(t).passedSteps + 1); }},
    {"Decrease PassedSteps by 1", [](Tester& t) { SetPassedSteps(t, Profile(t).passedSteps - 1); }},
    {"Complete all steps", [](Tester& t) { SetPassedSteps(t, Quest(t).CurrentEventMaxSteps()); }},
    {"Reset progress", [](Tester& t) { Quest(t).Restart(LavaQuestService::Settings::Frozen); }},
    {"Reset PassedSteps", [](Tester& t) { SetPassedSteps(t, 0); }},
    {"Add N seconds to cooldown timer",
     [](Tester& t) { AddCooldown(t, t.Get<Varialbles>().LavaQuestCooldownAddSeconds.Value()); }},
    {"Subtract N seconds from cooldown timer",
     [](Tester& t) { AddCooldown(t, -t.Get<Varialbles>().LavaQuestCooldownSubtractSeconds.Value()); }},
    {"Generate win animation",
     [](Tester& t) {
         if (HasStepsLeft(t)) Quest(t).GenerateWinAnimationData();
     }},
    {"Generate fail animation",
     [](Tester& t) {
         if (HasStepsLeft(t)) Quest(t).GenerateFailAnimationData();
     }},
    {"Generate run time expired animation", [](Tester& t) { Quest(t).GenerateTimeExpiredAnimationData(); }},
    {"Reset tutorial",
     [](Tester& t) {
         t.Get<Services::Saves::UserDataService>().Data<Services::Saves::LavaQuestsProfile>().isTutorialPassed = false;
         Quest(t).Refresh();
     }},
    {"Log quest data", LogQuestData},
    {"Regenerate bots with seed", RegenerateBots},
    {"Resave config from remote", ResaveConfig},
};

}

CheatCatalog LavaQuestCheats() { return {CheatGroup::LavaQuest, LavaQuest}; }

}
