/*
 * Pins down the JSON format of the player's save, which has to stay readable across versions of
 * the game. Stored example files are read into `UserData`, written again and compared as text, so
 * even a changed order of members is noticed. Other tests feed in short JSON texts to show which
 * deviations are tolerated and which raise a `JsonError`. The rest covers what happens to the data
 * after reading: dates kept as ticks, the repair of inconsistent parts and the reset of an event.
 */
#include "Game/Services/Foundation/Saves/Records/UserData.h"

#include <gtest/gtest.h>

#include <fstream>

#include "Engine/Json/JsonReader.h"
#include "Engine/Records/AJson.h"

namespace Game::Services::Saves {
namespace {

// The path is relative, so the tests must be started from the folder that contains `Tests`. Line
// breaks at the end are removed because the serialized text has none, and a file that can't be
// opened gives an empty text.
std::string File(const std::string& name) {
    std::ifstream stream("Tests/Game/Services/Foundation/Saves/" + name, std::ios::binary);
    std::string text(std::istreambuf_iterator(stream), {});
    while (!text.empty() && text.back() == '\n') text.pop_back();
    return text;
}

// Returns the message of the `JsonError`, or an empty text if the JSON was accepted. Exceptions of
// other types aren't caught and fail the test.
std::string ErrorOf(const std::string& json) {
    try {
        Engine::AJson::Deserialize<UserData>(json);
        return "";
    } catch (const Engine::JsonError& error) {
        return error.what();
    }
}

TEST(UserDataTest, TheFormatOfANewSaveIsUnchanged) {
    // The time is an input of a new save, so a fixed one is needed to get the same text on each
    // run.
    const auto now = Engine::LocalTime(std::chrono::local_days(std::chrono::January / 5 / 2026) + std::chrono::hours(12));
    EXPECT_EQ(Engine::AJson::Serialize(NewUserData(now)), File("NewPlayer.json"));
}

TEST(UserDataTest, ASaveWithAllMembersIsReadAndWrittenWithoutChanges) {
    const std::string file = File("EverythingInUse.json");
    EXPECT_EQ(Engine::AJson::Serialize(Engine::AJson::Deserialize<UserData>(file)), file);
}

// The save of a player who has won sixty levels, from a version without `oldTownData`. Don't change the file: players
// have such saves. Newer members are written after those in the file, so only the beginning is compared.
TEST(UserDataTest, ASaveOfAnOlderVersionKeepsEverything) {
    const std::string file = File("SixtyLevels.json");
    const std::string written = Engine::AJson::Serialize(Engine::AJson::Deserialize<UserData>(file));
    // The closing brace is left out of the comparison, since a comma follows at that place when
    // newer members are added: {"a":1} and {"a":1,"b":2} agree only up to the 1.
    EXPECT_EQ(written.substr(0, file.size() - 1), file.substr(0, file.size() - 1));
}

TEST(UserDataTest, OlderAndNewerSavesAreRead) {
    const auto data = Engine::AJson::Deserialize<UserData>(
        R"({"fromTheFuture":{"a":[1,{}]},"UserProgress":{"currentLevel":9},"livesData":null,"userSettings":{"musicEnabled":false},)"
        R"("metaData":{"xpRewards":[],"objects":null,"rewards":[null,{"regionId":"r"}]},"userProgress":{"currentLevel":1,"currentLevel":2}})");
    // If a member occurs repeatedly, the last value wins: 1 is followed by 2.
    EXPECT_EQ(data.userProgress.currentLevel, 2);
    EXPECT_EQ(data.userProgress.boosterHintCount, -1);
    EXPECT_TRUE(data.userSettings.soundEnabled);
    EXPECT_FALSE(data.userSettings.musicEnabled);
    // The null among the two rewards is dropped, which leaves one element.
    EXPECT_EQ(data.metaData.rewards.size(), 1u);
    // Neither date is in the text, yet both must hold a real date after reading.
    EXPECT_FALSE(data.adsLimitationState.resetDate.IsNever());
    EXPECT_FALSE(data.payerRvLimitData.resetDate.IsNever());
}

TEST(UserDataTest, TheDatesOfTheDiggingEventAreStoredAsTicks) {
    DiggingEventData event;
    // This is noon on the first day of the year 1, where ticks start. A tick is 100 nanoseconds,
    // so 12 hours are 43,200 seconds times 10,000,000 ticks.
    const auto noon = Engine::LocalTime(std::chrono::local_days(std::chrono::January / 1 / 1) + std::chrono::hours(12));
    event.SetStartDate(noon);
    event.SetEndDate(noon + std::chrono::seconds(1));
    EXPECT_EQ(event.startDateTicks, 432'000'000'000);
    EXPECT_EQ(event.EndDate() - event.StartDate(), std::chrono::seconds(1));
}

TEST(UserDataTest, ADamagedSaveIsRejectedWithItsReason) {
    const std::pair<const char*, const char*> cases[] = {
        {"[]", "Expected StartObject for global::Game.Common.User.Models.Current.UserData."},
        {R"({"livesData":3})", "Expected StartObject for global::Game.Common.User.Models.Current.LivesData."},
        {R"({"pendingCoinAwards":{"awards":{}}})", "Expected StartArray for awards."},
        {R"({"winStreakData":{"winStreakMilestones":[{"rewards":1}]}})", "Expected StartArray for rewards."},
    };
    // These messages are compared word for word. They name the class if an object was expected and
    // the member if an array was expected.
    for (const auto& [json, message] : cases) EXPECT_EQ(ErrorOf(json), message) << json;
    // For these texts only the failure matters, not its wording. 3000000000 is above the largest
    // `int32_t`, 2147483647. Null is refused for a number, although it is accepted for an object
    // such as `livesData`.
    for (const char* json : {"", "{", R"({"userSettings":{"soundEnabled":1}})", R"({"userProgress":{"currentLevel":"3"}})",
                             R"({"userProgress":{"currentLevel":3000000000}})", R"({"userProgress":{"currentLevel":null}})",
                             R"({"diggingEventData":{"currentStageState":{"cellKinds":[256]}}})"}) {
        EXPECT_NE(ErrorOf(json), "") << json;
    }
}

TEST(UserDataTest, InvalidValuesAreRepaired) {
    auto data = Engine::AJson::Deserialize<UserData>(File("EverythingInUse.json"));
    // The unchanged file needs no repair, so the two names reported below come from the two
    // changes alone.
    EXPECT_EQ(Repair(data), std::vector<std::string>());

    data.diggingEventData.currentStageState->bonuses[0].cellIndex = 4;
    data.dynamicDifficultyData.progress->pop_back();
    // `Repair` returns the names of the parts it had to give up. One wrong bonus cell costs the
    // whole stage state, and a progress list that is one element short is removed entirely.
    EXPECT_EQ(Repair(data), (std::vector<std::string>{"diggingEventData.currentStageState", "dynamicDifficultyData"}));
    EXPECT_FALSE(data.diggingEventData.currentStageState);
    EXPECT_FALSE(data.dynamicDifficultyData.progress);
}

TEST(UserDataTest, TheProgressOfACascadeEventCanBeReset) {
    CascadeEventsProgressData progress{.domainSaveData = CascadeEventDomainSaveData(),
                                       .activeEventId = "gold",
                                       .totalTokens = 7,
                                       .hasBlockOnResourceCollection = true,
                                       .utcOffsetHours = 5.5,
                                       .potentialWinTokensForLevelWin = 3,
                                       .stagesData = {{}},
                                       .hasShownEntryFlow = true};
    // The reset is partial: the block on collecting resources, the offset from UTC and the
    // potential tokens keep their values, while the other members set above return to their
    // defaults.
    progress.Reset();
    EXPECT_EQ(
        Engine::AJson::Serialize(progress),
        R"({"domainSaveData":null,"activeEventId":"","eventStartTime":0,"currentStageIndex":0,"totalTokens":0,"levelTokens":0,)"
        R"("isCompleted":false,"hasBlockOnResourceCollection":true,"utcOffsetHours":5.5,"potentialWinTokensForLevelWin":3,)"
        R"("stagesData":[],"hasShownEntryFlow":false})");
}

}
}
