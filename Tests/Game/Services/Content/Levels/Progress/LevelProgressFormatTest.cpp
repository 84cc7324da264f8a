/*
 * Pins the saved form of level progress: the JSON that is written now and the binary records that
 * are converted to it. Bytes, AddCards and FormerRecord build a binary record member by member, so
 * the order of the calls is the file format. The loader tests write such a record to the Data
 * folder, load it and compare the result, with the outcome kept in report. A damaged record must
 * lead to the copy with __bak in its name, and to a new record if there is no copy.
 */
#include "Engine/Json/JsonReader.h"
#include "Engine/Records/AJson.h"
#include "Game/Services/Content/Levels/Progress/LevelProgressDataLoader.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Levels::Progress {
namespace {

using Engine::AJson::Deserialize;
using Engine::AJson::Serialize;

// The whole text is compared, so a renamed, moved or added member fails the test. Lists and texts
// without a value are written as null.
constexpr const char* NewRecord =
    R"({"levelProgress":{"levelId":0,"slotsDefault":0,"slotsRewarded":0,"movesLimit":0,"totalCategories":0,"stockSize":0,)"
    R"("accuracy":0,"penalty":0,"isRandom":false,"isStableMoves":false,"tutorialType":0,"levelOutcome":0,)"
    R"("playStacksSize":null,"allCards":null,"currentSteps":0,"movesCount":0,"categoriesCompleted":0,"playedTime":0,)"
    R"("bundleHash":null,"paywallLevelSeed":0,"levelType":0,"lockersLevelSeed":0,"lockerPattern":0,"difficulty":0,)"
    R"("puzzleCards":null,"goldenCardLevel":{"totalGoldenCards":0,"bonusActivatedGoldenCards":0},"paidRestoreCount":0,)"
    R"("visualFeedbackShows":0,"loseReason":0},"inGameStreakProgress":{"currentStreak":0,"currentStage":0},)"
    R"("attemptCount":0,"streakStageCompleted":0,"lockersUnlocked":0,"keysCollected":0,"puzzlesCollected":0,"jokerUsed":0,)"
    R"("hintUsed":0,"undoUsed":0,"adsMovesUsed":0,"streakActionsSuccess":0,"streakActionsFail":0,)"
    R"("orderedCategoryCompleted":0,"movesForCoinsUsed":0,"movesAddedAmount":0,"wasHammerSelected":false,)"
    R"("wasMagnetSelected":false})";

TEST(LevelProgressFormatTest, LevelProgressKeepsItsJsonFormat) {
    EXPECT_EQ(Serialize(LevelProgressData()), NewRecord);
    EXPECT_EQ(Serialize(Deserialize<LevelProgressData>("{}")), NewRecord);
    const std::string card =
        R"({"cardID":"a","categoryID":"","wordsRequired":1,"positionInContainer":2,"containerIdx":3,"cardType":6,)"
        R"("containerType":3,"keyType":1,"lockerType":8,"keyCount":4,"keysCollected":5,"puzzleID":6,"goldenHealth":7,)"
        R"("order":255,"logicalState":80})";
    // The card must come back unchanged, while the difficulty of -1 is read as Standard.
    const auto record = Deserialize<LevelProgressData>(R"({"levelProgress":{"difficulty":-1,"allCards":[)" + card + "]}}");
    EXPECT_EQ(record.levelProgress.difficulty, Core::Levels::LevelDifficulty::Standard);
    EXPECT_NE(Serialize(record).find(R"("allCards":[)" + card + "]"), std::string::npos);
}

// Builds records in the binary format of version 1.13.0.
struct Bytes {
    std::string all;

    template <class Number>
    Bytes& Add(Number number) {
        // Copies the number as it lies in memory, so its type sets its length: 4 bytes for
        // int32_t, 2 for uint16_t.
        all.append(reinterpret_cast<const char*>(&number), sizeof number);
        return *this;
    }
    Bytes& Int(int32_t number) { return Add(number); }
    Bytes& Ints(std::initializer_list<int32_t> numbers) {
        for (const int32_t number : numbers) Int(number);
        return *this;
    }
    Bytes& Byte(int number) { return Add(static_cast<uint8_t>(number)); }
    Bytes& ByteRow(std::initializer_list<int> numbers) {
        for (const int number : numbers) Byte(number);
        return *this;
    }
    Bytes& Text(const std::string& text) {
        // The length is written twice, first with its bits inverted: "new" gives -4, 3 and three
        // letters, 11 bytes in all. The text must not be empty, because ~0 is -1, which means null
        // in this format.
        Int(~static_cast<int32_t>(text.size())).Int(static_cast<int32_t>(text.size()));
        all += text;
        return *this;
    }
};

// Each card begins with the number of its members. Older versions of the game saved fewer members.
void AddCards(Bytes& bytes) {
    // The length of the list comes first. Card new has 2 texts, 3 numbers, 9 bytes and a 16-bit
    // state, 15 members in all. Card old lacks the state, which makes 14, and oldest stops after
    // two bytes, which makes 7; its -1 is a null categoryID.
    bytes.Int(3);
    bytes.Int(15).Text("new").Text("c").Ints({1, 2, 3}).ByteRow({1, 2, 0, 1, 2, 3, 4, 5, 6}).Add(uint16_t{80});
    bytes.Int(14).Text("old").Text("c").Ints({1, 2, 3}).ByteRow({1, 2, 1, 0, 0, 0, 0, 0, 0});
    bytes.Int(7).Text("oldest").Int(-1).Ints({1, 2, 3}).ByteRow({1, 2});
}

std::string FormerRecord(int32_t levelId, int32_t streakMembers = 2) {
    Bytes bytes;
    // The record has 6 members: the number 1, the level, two unused ones, the streak and the
    // attempt count.
    bytes.Int(6).Int(1);
    // The level's 26 members are 8 numbers, 3 bytes, 2 lists, 4 numbers, the hash, a seed, a byte,
    // 3 numbers, the puzzle cards, the golden cards and the single 1 after them.
    bytes.Int(26).Ints({levelId, 4, 1, 30, 10, 20, 5, 6}).ByteRow({1, 0, 0});
    bytes.Int(2).Ints({7, 8});
    AddCards(bytes);
    bytes.Ints({12, 18, 2, 99}).Text("hash").Int(-1).Byte(2).Ints({17, 3, 4});
    bytes.Int(-1);          // no puzzle cards
    bytes.ByteRow({3, 2});  // golden cards; unlike other records, this one has no member count
    bytes.Int(1);
    bytes.Int(2).ByteRow({9, 9}).Int(-1);  // members that are no longer used
    // The stage comes before the streak here: 1 and 5 become currentStage 1 and currentStreak 5.
    // Two numbers follow whatever count is given, so a count of 3 makes a damaged record.
    bytes.Byte(streakMembers).Ints({1, 5});
    bytes.Int(8);
    return bytes.all;
}

TEST(LevelProgressFormatTest, ANullCardIsAnError) {
    std::string fault;
    try {
        Engine::AJson::Deserialize<LevelProgressData>(R"({"levelProgress":{"allCards":[null]}})");
    } catch (const Engine::JsonError& error) {
        fault = error.what();
    }
    EXPECT_EQ(fault, "Cannot read null into value-type element global::Game.Common.Level.Progress.Current.CardSaveDto.");
}

struct FormerLevelProgressTest : Storage::StorageFixture {
    std::map<std::string, std::string> report;

    LevelProgressData Load() {
        // Each call makes a new loader, so a second call depends on what is stored and not on what
        // the first loader remembered.
        LevelProgressDataLoader loader(storage, log,
                                       [this](const std::string& key, const std::string& value) { report[key] = value; });
        return Wait(loader.LoadAsync());
    }
};

TEST_F(FormerLevelProgressTest, AFormerRecordIsConvertedToTheCurrentFormat) {
    folder.Write("Data/playerLevelProgress.bin", FormerRecord(42));
    const LevelProgressData data = Load();
    const std::string json = Serialize(data);
    // The old card has no 16-bit state and is expected with logicalState 1. The null list of
    // puzzle cards becomes an empty one.
    const char* parts[] = {
        R"({"levelId":42,"slotsDefault":4,"slotsRewarded":1,"movesLimit":30,"totalCategories":10,"stockSize":20,"accuracy":5,)"
        R"("penalty":6,"isRandom":true,"isStableMoves":false,"tutorialType":0,"levelOutcome":0,"playStacksSize":[7,8],)",
        R"({"cardID":"new","categoryID":"c","wordsRequired":1,"positionInContainer":2,"containerIdx":3,"cardType":1,)"
        R"("containerType":2,"keyType":1,"lockerType":2,"keyCount":3,"keysCollected":4,"puzzleID":5,"goldenHealth":6,"order":0,)"
        R"("logicalState":80})",
        R"("goldenHealth":0,"order":0,"logicalState":1},{"cardID":"oldest","categoryID":null)",
        R"("currentSteps":12,"movesCount":18,"categoriesCompleted":2,"playedTime":99,"bundleHash":"hash","paywallLevelSeed":-1,)"
        R"("levelType":2,"lockersLevelSeed":17,"lockerPattern":3,"difficulty":4,"puzzleCards":[],)"
        R"("goldenCardLevel":{"totalGoldenCards":3,"bonusActivatedGoldenCards":2},"paidRestoreCount":1,)",
        R"("inGameStreakProgress":{"currentStreak":5,"currentStage":1},"attemptCount":8,"streakStageCompleted":0)",
    };
    for (const char* part : parts) EXPECT_NE(json.find(part), std::string::npos) << part << "\n" << json;
    EXPECT_EQ(report["level_progress_data_migration_status"], "success");

    // The converted record is used from now on, so a former record with levelId 43 changes
    // nothing.
    folder.Write("Data/playerLevelProgress.bin", FormerRecord(43));
    EXPECT_EQ(Serialize(Load()), json);
    EXPECT_EQ(report["level_progress_data_migration_status"], "not_needed");
}

TEST_F(FormerLevelProgressTest, ADamagedRecordIsReplacedByItsCopy) {
    const std::string whole = FormerRecord(42);
    const auto damaged = [&](size_t place, int32_t length) {
        // Overwrites four bytes and keeps the length of the record, so that just the number at
        // that place is wrong.
        return whole.substr(0, place) + Bytes().Int(length).all + whole.substr(place + 4);
    };
    // Skips the member count, the number 1, the level's member count, 8 numbers and 3 bytes: 12 +
    // 32 + 3 = 47, where the length of playStacksSize begins.
    constexpr size_t ListOfStacks = 4 + 4 + 4 + 8 * 4 + 3;
    // The negative length is -2 because -1 stands for null.
    const struct {
        const char* name;
        std::string bytes;
    } cases[] = {
        {"cut short", whole.substr(0, whole.size() / 2)},
        {"more members than bytes", damaged(0, 0x7fffffff)},
        {"a list of two billion numbers", damaged(ListOfStacks, 0x7fffffff)},
        {"a list of negative length", damaged(ListOfStacks, -2)},
        {"a streak with a third member", FormerRecord(42, 3)},
        {"no record", Bytes().Int(-1).all},
    };
    for (const auto& entry : cases) {
        folder.Write("Data/playerLevelProgress.bin", entry.bytes);
        folder.Write("Data/playerLevelProgress__bak.bin", FormerRecord(41));
        EXPECT_EQ(Load().levelProgress.levelId, 41) << entry.name;
        // This also removes the converted record, which the next case would otherwise load without
        // looking at its damaged file.
        std::filesystem::remove_all(folder / "Data");
    }
    folder.Write("Data/playerLevelProgress.bin", cases[0].bytes);
    EXPECT_EQ(Serialize(Load()), NewRecord);
    EXPECT_EQ(report["level_progress_data_migration_status"], "failed");
}

}
}
