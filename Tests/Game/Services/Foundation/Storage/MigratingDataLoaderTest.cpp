#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"
#include "Game/Services/Foundation/Storage/MigrationService.h"

#include "Engine/Records/AJson.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Storage {
namespace {

struct Purse {
    int32_t coins = 5;
    int32_t schemaVersion = 0;
    static constexpr int32_t TargetSchemaVersion = 3;
    RECORD(Purse);
};
RECORD_MEMBERS_BUT((schemaVersion), Purse, "Tests.Purse", coins)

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
    std::string lines;
    PurseLoader loader{RecordMigration({"purse2", "purseVersion", "purse data", "purse_data"}, storage, log,
                                       {[this](const std::string& key, const std::string& value) { report[key] = value; },
                                        [this](const char* line) { lines += line; }})};

    int32_t Load() {
        log.lines.clear();
        return Wait(loader.LoadAsync()).coins;
    }
    void Keep(int32_t coins) { Wait(storage.WriteAsync("purse2", Purse{coins}, FormatType::EncryptedJson)); }
    void Damage(const std::string& file) { folder.Write(file, folder.Read(file) + "x"); }
};

TEST_F(MigratingDataLoaderTest, AFormerRecordIsMigratedOnlyOnce) {
    loader.former = Purse{70};
    EXPECT_EQ(Load(), 70);
    EXPECT_EQ(report["purse_data_migration_version"] + report["purse_data_migration_status"], "0success");
    loader.former = Purse{80};
    EXPECT_EQ(Load(), 70);
    EXPECT_EQ(report["purse_data_migration_version"] + report["purse_data_migration_status"], "1not_needed");
    EXPECT_EQ(log.lines.size(), 2u);  // two reads, no write

    Wait(storage.DeleteAsync("purse2"));
    loader.former.reset();
    EXPECT_EQ(Load(), 5);
    EXPECT_TRUE(log.Has("No legacy purse data found, falling back to empty purse data."));
}

TEST_F(MigratingDataLoaderTest, ALostVersionMarkerIsWrittenAgain) {
    loader.former = Purse{1};
    Keep(90);
    EXPECT_EQ(Load(), 90);
    EXPECT_TRUE(log.Has("Warning: The version marker of the purse data was lost and is written again."));
    Damage("Data/purseVersion.bin");
    EXPECT_EQ(Load(), 90);
    EXPECT_EQ(Load(), 90);
    EXPECT_EQ(report["purse_data_migration_version"], "1");
}

TEST_F(MigratingDataLoaderTest, ADamagedRecordIsReplacedByItsCopyOrThePreviousRecord) {
    Load();
    Keep(90);
    Keep(91);
    Damage("Data/purse2.bin");
    const std::string damaged = folder.Read("Data/purse2.bin");
    EXPECT_EQ(Load(), 91);
    EXPECT_TRUE(log.Has("Key 'purse2' was damaged and has been restored from a copy"));
    EXPECT_EQ(folder.Read("Data/purse2.bin.damaged"), damaged);
    EXPECT_EQ(Load(), 91);
    Damage("Data/purse2.bin");
    Damage("Data/purse2.bin.copy");
    EXPECT_EQ(Load(), 90);

    // If no readable copy is left, the record of the former version is migrated again.
    Damage("Data/purse2.bin");
    Damage("Data/purse2.bin.copy");
    loader.former = Purse{70};
    EXPECT_EQ(Load(), 70);
    EXPECT_TRUE(log.Has("Current purse data load failed, falling back to migration"));
    EXPECT_EQ(lines, "Current load failed, falling back to migration");
}

TEST_F(MigratingDataLoaderTest, ARecordCountsAsDamagedIfTwoStartsInARowCannotOpenIt) {
    Load();
    Keep(90);
    Keep(91);
    for (const char* name : {"Data/purse2.bin", "Data/purseVersion.bin"}) {
        const std::filesystem::path file = folder / name;
        const auto refuse = [&] {
            std::filesystem::rename(file, folder / "aside");
            std::filesystem::create_symlink(file, file);  // links to itself, so it cannot be opened
            EXPECT_THROW(Load(), std::filesystem::filesystem_error);
            EXPECT_TRUE(std::filesystem::is_symlink(file));
        };
        refuse();
        std::filesystem::rename(folder / "aside", file);
        EXPECT_EQ(Load(), 91);
        refuse();               // counts as a first failure again, because the start above succeeded
        EXPECT_EQ(Load(), 91);  // the second failure in a row, so the file is replaced
        EXPECT_EQ(Load(), 91);
    }
}

TEST_F(MigratingDataLoaderTest, AReadableRecordThatWasSetAsideAsDamagedIsRestored) {
    Load();
    Keep(90);
    std::filesystem::rename(folder / "Data/purse2.bin", folder / "Data/purse2.bin.damaged");
    std::filesystem::remove(folder / "Data/purse2.bin.last");
    std::filesystem::remove(folder / "Data/purse2.bin.copy");
    EXPECT_EQ(Load(), 90);
}

TEST_F(MigratingDataLoaderTest, AFailedMigrationIsReported) {
    loader.failure = std::make_exception_ptr(MigrationException("unknown gift"));
    EXPECT_EQ(Load(), 5);
    EXPECT_TRUE(log.Has("Error: MigrationException while migrating purse data from V1_13_0 to Current."));
    EXPECT_TRUE(log.Has("unknown gift"));
    EXPECT_EQ(report["purse_data_migration_status"], "failed");
}

// Appends a digit to the coins, so that they show which steps have run.
struct Step : IDataMigrator<Purse> {
    Step(int32_t fromVersion, int32_t addedCoins) : from(fromVersion), added(addedCoins) {}
    int32_t From() const override { return from; }
    void Migrate(Purse& purse) override { purse.coins = purse.coins * 10 + added; }
    int32_t from;
    int32_t added;
};

TEST_F(MigratingDataLoaderTest, EarlyRecordsAreMigratedFromVersionToVersion) {
    Step third(2, 3), second(1, 2), other(1, 9);
    const MigrationService<Purse> migrations({&third, &second, &other}, log);
    EXPECT_TRUE(log.Has("Debug: Duplicate migrator From = 1 for Tests.Purse."));
    for (const auto& [version, coins] : {std::pair{0, 523}, {1, 523}, {2, 53}, {3, 5}, {4, 5}}) {
        Purse purse{.schemaVersion = version};
        migrations.RunMigrators(purse);
        EXPECT_EQ(purse.coins, coins) << version;
        EXPECT_EQ(purse.schemaVersion, 3);
    }
    EXPECT_TRUE(log.Has("Debug: Data version 4 ahead of current 3 for Tests.Purse."));
}

TEST_F(MigratingDataLoaderTest, TheVersionMarkerKeepsItsJsonFormatAndIgnoresUnknownMembers) {
    EXPECT_EQ(Engine::ToJson(MigrationVersion{1}), R"({"current":1})");
    EXPECT_EQ(Engine::AJson::Deserialize<MigrationVersion>(R"({"x":[2],"current":3})").current, 3);
}

}
}
