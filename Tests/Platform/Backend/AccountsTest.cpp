#include "Platform/Backend/Accounts.h"

#include <gtest/gtest.h>

#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Platform::Backend {
namespace {

// If the file cannot be written, the backend must forget the change. Otherwise it would report the progress as saved,
// but lose it at the next restart.
TEST(AccountsTest, AFailedSaveUndoesTheChange) {
    const Engine::TemporaryFolder folder;
    Accounts accounts(folder / "accounts.json");
    accounts.Add().progress = {"first", "level 1", 1000};
    accounts.Save();

    const std::filesystem::path obstacle = folder / "accounts.json.tmp";
    std::filesystem::create_directories(obstacle / "full");
    accounts.Find(1)->progress = {"second", "level 2", 2000};
    accounts.Add();
    EXPECT_ANY_THROW(accounts.Save());
    ASSERT_TRUE(accounts.Find(1));
    EXPECT_EQ(accounts.Find(1)->progress.timestamp, 1000);
    EXPECT_FALSE(accounts.Find(2));

    std::filesystem::remove_all(obstacle);
    accounts.Find(1)->progress.timestamp = 3000;
    EXPECT_NO_THROW(accounts.Save());
    EXPECT_EQ(accounts.Find(1)->progress.timestamp, 3000);
}

}
}
