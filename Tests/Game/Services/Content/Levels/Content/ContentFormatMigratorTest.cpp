#include "Game/Services/Content/Levels/Content/ContentFormatMigrator.h"

#include <sys/stat.h>

#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Levels::Content {
namespace {

struct ContentFormatMigratorTest : Storage::StorageFixture {
    std::unique_ptr<Engine::Files::Preferences> preferencesFile;

    void Migrate() {
        preferencesFile = std::make_unique<Engine::Files::Preferences>(folder / "preferences.json", errors);
        Storage::PlayerPrefsStorage preferences(*preferencesFile);
        ContentFormatMigrator migrator(folder / "Quillbrook", crypto, worker, preferences, log);
        auto migration = migrator.RunInitialContentMigrationAsync();
        while (!migration.IsDone()) worker.Finish();
        migration.Take();
    }
    bool Has(const std::string& name) { return std::filesystem::exists(folder / name); }
};

TEST_F(ContentFormatMigratorTest, SavesFromTheFormerFolderReplaceCurrentOnesAndLevelsInTheOldFormatAreDeleted) {
    folder.Write("Quillbrook Deck/Data/playerSaveData.bin", "old save");
    folder.Write("Quillbrook/Data/playerSaveData2.bin", "new save");
    folder.Write("Quillbrook Deck/TallowmereGameContent/EN/1.assetbundle", "old format");
    folder.Write("Quillbrook Deck/TallowmereGameContent/EN/Map.json", R"({"levels":[]})");
    folder.Write("Quillbrook Deck/TallowmereGameContent/EN/Line.json", "{}\n");
    folder.Write("Quillbrook Deck/TallowmereGameContent/EN/Temp/2.assetbundle", "on its way");
    Migrate();
    EXPECT_EQ(folder.Read("Quillbrook/Data/playerSaveData.bin"), "old save");
    EXPECT_FALSE(Has("Quillbrook/Data/playerSaveData2.bin"));
    EXPECT_FALSE(Has("Quillbrook Deck/Data"));
    EXPECT_FALSE(Has("Quillbrook/Data.replaced"));
    EXPECT_FALSE(Has("Quillbrook/TallowmereGameContent/EN/1.assetbundle"));
    EXPECT_TRUE(Has("Quillbrook/TallowmereGameContent/EN/Temp/2.assetbundle"));
    EXPECT_EQ(folder.Read("Quillbrook/TallowmereGameContent/EN/Line.json"), "{}\n");
    EXPECT_EQ(crypto.DecryptJsonFromBase64(folder.Read("Quillbrook/TallowmereGameContent/EN/Map.json")), R"({"levels":[]})");

    // The migration runs only once.
    folder.Write("Quillbrook Deck/Data/playerSaveData.bin", "older save");
    Migrate();
    EXPECT_EQ(folder.Read("Quillbrook/Data/playerSaveData.bin"), "old save");
}

TEST_F(ContentFormatMigratorTest, NoSaveIsLostIfAFolderCannotBeMoved) {
    // A folder on another disk has to be copied. A pipe in it makes the copy fail.
    Engine::TemporaryFolder onDisk(std::filesystem::temp_directory_path());
    std::filesystem::create_directory_symlink(onDisk.Path(), folder / "Quillbrook Deck");
    onDisk.Write("Data/save.bin", "old save");
    mkfifo((onDisk / "Data/pipe").c_str(), 0600);
    folder.Write("Quillbrook/Data/save.bin", "new save");
    EXPECT_THROW(Migrate(), std::filesystem::filesystem_error);
    EXPECT_EQ(folder.Read("Quillbrook/Data/save.bin"), "new save");

    std::filesystem::remove(onDisk / "Data/pipe");
    Migrate();
    EXPECT_TRUE(log.Has("Will fallback to copy."));
    EXPECT_EQ(folder.Read("Quillbrook/Data/save.bin"), "old save");

    // If the game is killed after the saves were copied but before the migration has ended, the next start repeats the
    // migration. The old folder must not replace newer saves then.
    folder.Write("Quillbrook/Data/save.bin", "newer save");
    preferencesFile->Delete("BundlesCleanupMigrationVersion");
    preferencesFile->Save();
    Migrate();
    EXPECT_EQ(folder.Read("Quillbrook/Data/save.bin"), "newer save");
}

TEST_F(ContentFormatMigratorTest, ASaveThatAnInterruptedMigrationMovedAsideIsRestored) {
    folder.Write("Quillbrook Deck/Data.txt", "");
    folder.Write("Quillbrook/Data.replaced/save.bin", "save");
    Migrate();
    EXPECT_EQ(folder.Read("Quillbrook/Data/save.bin"), "save");
    EXPECT_FALSE(Has("Quillbrook/Data.replaced"));
}

}
}
