#include "Game/Services/Foundation/Saves/Records/UserData.h"

#include <algorithm>

namespace Game::Services::Saves {

RECORD_MEMBERS_BUT((others), UserData, "Game.Common.User.Models.Current.UserData", userProgress, userSettings, rateUsData,
                   jokerTutorialData, shopData, adsLimitationState, noInternet, updatePopupData, compensationData,
                   winStreakData, inGameStreakData, starterOfferData, piggyBankData, lockersTutorialData,
                   weekendRaceEventData, dynamicDifficultyData, livesData, puzzleCardTutorialData, dailyRewardsData,
                   cascadeEventsData, puzzleEventData, questsData, movesOfferData, decoyOfferData, starterBoosterData,
                   pendingStarterBoosterSelectionData, lavaQuestsProfile, orderedCategoryTutorialData, diggingEventData,
                   diggingTutorialData, pendingCoinAwards, pendingInfiniteLivesAwards, endlessTreasureData,
                   offerShowIterationData, metaData, appsflyerData, payerRvLimitData, adSettingsSyncState, birthdayOfferData,
                   startedPurchases, oldTownData)

UserData::UserData() = default;
UserData::UserData(const UserData&) = default;
UserData::UserData(UserData&&) noexcept = default;
UserData& UserData::operator=(const UserData&) = default;
UserData& UserData::operator=(UserData&&) noexcept = default;
UserData::~UserData() = default;

static void BeginLimits(UserData& data, Engine::LocalTime now) {
    for (Engine::StoredTime* date : {&data.adsLimitationState.resetDate, &data.payerRvLimitData.resetDate}) {
        if (date->IsNever()) *date = Engine::StoredTime::Unspecified(now);
    }
}

void UserData::AfterLoad() { BeginLimits(*this, Engine::ToLocal(Engine::SystemClock().UtcNow())); }

UserData NewUserData(Engine::LocalTime now) {
    UserData data;
    BeginLimits(data, now);
    return data;
}

namespace {

bool IsWhole(const DiggingStageState& stage) {
    if (stage.width <= 0 || stage.height <= 0) return false;
    const size_t count = stage.CellCount();
    if (stage.cellKinds.size() != count || stage.cellDurability.size() != count || stage.cellOpened.size() != count)
        return false;
    const auto isCell = [&](int32_t index) { return index >= 0 && static_cast<size_t>(index) < count; };
    return std::ranges::all_of(stage.hiddenObjects,
                               [&](const auto& object) { return std::ranges::all_of(object.cellIndices, isCell); }) &&
           std::ranges::all_of(stage.bonuses, isCell, &DiggingPlacedBonus::cellIndex) &&
           std::ranges::all_of(stage.moles, isCell, &DiggingPlacedMole::cellIndex);
}

bool IsWhole(const UserDynamicDifficultyData& difficulty) {
    constexpr size_t Places = 10;
    if (!difficulty.progress && !difficulty.restartProgressCount) return true;
    return difficulty.progress && difficulty.progress->size() == Places && difficulty.restartProgressCount &&
           difficulty.restartProgressCount->size() == Places && difficulty.pointer >= 0 &&
           static_cast<size_t>(difficulty.pointer) < Places;
}

}

std::vector<std::string> Repair(UserData& data) {
    std::vector<std::string> dropped;
    auto& stage = data.diggingEventData.currentStageState;
    if (stage && !IsWhole(*stage)) {
        stage.reset();
        dropped.emplace_back("diggingEventData.currentStageState");
    }
    auto& difficulty = data.dynamicDifficultyData;
    if (!IsWhole(difficulty)) {
        difficulty = {.penalty = difficulty.penalty, .currentWinrate = difficulty.currentWinrate};
        dropped.emplace_back("dynamicDifficultyData");
    }
    return dropped;
}

}
