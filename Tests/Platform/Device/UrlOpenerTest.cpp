#include "Platform/Device/UrlOpener.h"

#include <gtest/gtest.h>

#include <thread>

#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Platform {
namespace {

TEST(UrlOpenerTest, UrlsArePassedUnchangedToTheProgramThatOpensThem) {
    const Engine::TemporaryFolder folder;
    const std::string program = folder / "opener";
    folder.Write("opener", "#!/bin/sh\nprintf %s \"$1\" > \"$0.part\"\nmv \"$0.part\" \"$0.opened\"\n");
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);

    const std::string url = "mailto:a@b.c?body=$(touch " + (folder / "x").string() + ");'\"`ls`\\ & | *";
    EXPECT_TRUE(DesktopUrlOpener(program).Open(url));
    for (int i = 0; i < 5000 && !std::filesystem::exists(folder / "opener.opened"); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(folder.Read("opener.opened"), url);
    EXPECT_FALSE(std::filesystem::exists(folder / "x"));
    EXPECT_FALSE(DesktopUrlOpener(folder / "nothing").Open(url));
    EXPECT_FALSE(DesktopUrlOpener(program).Open("file:///usr/bin/true"));
}

}
}
