#include "Game/Services/Storage/MigratingDataLoader.h"

#include "Engine/Records/AJson.h"
#include "Tests/Game/Services/Storage/StorageFixture.h"

namespace Game::Services::Storage {
namespace {

struct Purse {
    int32_t coins = 5;
    RECORD(Purse);
};
RECORD_MEMBERS(Purse, "Tests.Purse", coins)

struct PurseLoader : MigratingDataLoader<Purse> {
    using MigratingDataLoader::MigratingDataLoader;
    Engine::Task<std::optional<Purse>> LoadFormer() override {
        if (failure) std::rethrow_exception(failure);
        co_return former;
    }
    std::optional<Purse> former;
    std::exception_ptr failure;
};

struct MigratingDataLoaderTest : StorageFixture {
    std::map<std::string, std::string> report;
    PurseLoader loader{RecordMigration({"purse2", "purseVersion", "purse data", "purse_data"}, storage, log,
                                       [this](const std::string& key, const std::string& value) { report[key] = value; })};

    int32_t Load() {
        log.lines.clear();
        return Wait(loader.LoadAsync()).coins;
    }
    void Keep(int32_t coins) { Wait(storage.WriteAsync("purse2", Purse{coins}, FormatType::EncryptedJson)); }
    void Damage(const std::string& file) { folder.Write(file, folder.Read(file) + "x"); }
};

TEST_F(MigratingDataLoaderTest, ANewPlayerGetsANewRecordAndAnOldOneTheirOwn) {
    loader.former = Purse{70};
    EXPECT_EQ(Load(), 70);
    EXPECT_EQ(report["purse_data_migration_version"] + report["purse_data_migration_status"], "0success");
    loader.former = Purse{80};  // is not asked for again
    EXPECT_EQ(Load(), 70);
    EXPECT_EQ(report["purse_data_migration_version"] + report["purse_data_migration_status"], "1not_needed");
    EXPECT_EQ(log.lines.size(), 2u);  // two reads, no write

    Wait(storage.DeleteAsync("purse2"));
    loader.former.reset();
    EXPECT_EQ(Load(), 5);
    EXPECT_TRUE(log.Has("No legacy purse data found, falling back to empty purse data."));
}

TEST_F(MigratingDataLoaderTest, ALostMarkerTakesNothingAway) {
    loader.former = Purse{1};
    Keep(90);
    EXPECT_EQ(Load(), 90);
    EXPECT_TRUE(log.Has("Warning: The version marker of the purse data was lost and is written again."));
    Damage("Data/purseVersion.bin");
    EXPECT_EQ(Load(), 90);
    EXPECT_EQ(Load(), 90);
    EXPECT_EQ(report["purse_data_migration_version"], "1");
}

TEST_F(MigratingDataLoaderTest, ADamagedRecordGivesWayToTheOneBeforeIt) {
    Load();
    Keep(90);
    Keep(91);
    Damage("Data/purse2.bin");
    const std::string damaged = folder.Read("Data/purse2.bin");
    EXPECT_EQ(Load(), 90);
    EXPECT_TRUE(log.Has("Key 'purse2' is back to the save before the last"));
    EXPECT_EQ(folder.Read("Data/purse2.bin.damaged"), damaged);

    // Without any copy the old version of the game is asked.
    Damage("Data/purse2.bin");
    loader.former = Purse{70};
    EXPECT_EQ(Load(), 70);
    EXPECT_TRUE(log.Has("Current purse data load failed, falling back to migration"));
}

TEST_F(MigratingDataLoaderTest, AnOldRecordThatCannotBeUsedIsSaidSo) {
    loader.failure = std::make_exception_ptr(MigrationException("unknown gift"));
    EXPECT_EQ(Load(), 5);
    EXPECT_TRUE(log.Has("Error: MigrationException while migrating purse data from V1_13_0 to Current."));
    EXPECT_TRUE(log.Has("unknown gift"));
    EXPECT_EQ(report["purse_data_migration_status"], "failed");
}

TEST_F(MigratingDataLoaderTest, TheMarkerIsOneNumber) {
    EXPECT_EQ(Engine::ToJson(MigrationVersion{1}), R"({"current":1})");
    EXPECT_EQ(Engine::AJson::Deserialize<MigrationVersion>(R"({"x":[2],"current":3})").current, 3);
}

}
}
