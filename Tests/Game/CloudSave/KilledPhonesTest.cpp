#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <atomic>
#include <csignal>
#include <random>

#include "Tests/Game/CloudSave/HeadlessPhone.h"

// Two phones are killed at random moments while the backend answers late or with errors.
namespace Game::Services {
namespace {

// Each phone runs in a process of its own and writes its level into this shared memory.
struct Diary {
    std::array<std::atomic<int32_t>, 2> level;
    std::atomic<int32_t> found;  // the level after the start, if a phone has lost its game
    std::atomic<bool> hasLost;
    std::atomic<int32_t> begun;
    std::atomic<int32_t> linked;
};

[[noreturn]] void Play(const std::filesystem::path& folder, const std::string& url, int which, bool isOnline,
                       Diary& diary) noexcept {
    HeadlessPhone phone(folder, url);
    phone.Start(isOnline);
    const int32_t level = phone.Progress().currentLevel;
    if (level < diary.level[which] || (level > 0 && phone.Progress().coinsCount != HeadlessPhone::CoinsAt(level))) {
        diary.found = level;
        diary.hasLost = true;
        diary.begun = 1;
        _exit(1);
    }
    diary.level[which] = level;
    diary.begun = 1;
    while (!phone.hasRequestedReboot) {
        for (int i = 0; i < 5; ++i) phone.RunFrame();
        if (phone.isBusy || !phone.WinLevel()) continue;
        diary.level[which] = phone.Progress().currentLevel;
        if (phone.IsLinked()) diary.linked |= 1 << which;
    }
    _exit(0);
}

TEST(KilledPhonesTest, BothPhonesEndWithTheGameThatThePlayerKept) {
    const Engine::TemporaryFolder folder;
    const std::filesystem::path homes[] = {folder.Path() / "first", folder.Path() / "second"};
    for (const auto& home : homes) std::filesystem::create_directories(home);
    SharedBackend server;
    const Platform::Backend::SimulatedFault troubles[] = {
        {},
        {.route = "user-progress", .times = 3, .delaySeconds = 0.02},
        {.route = "user-progress/update", .times = 2, .status = 500},
        {.route = "user-progress/get", .times = 2, .status = 503, .body = "<html>come back later</html>"},
        {.route = "user-progress", .times = 2, .status = 200, .body = R"({"data":{"timestamp":0},"error":null})"},
        {.route = "login", .times = 2, .status = 500},
        {.route = "merge", .times = 1, .status = 500},
        {.expireTokens = true},
    };

    auto& diary = *new (mmap(nullptr, sizeof(Diary), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Diary{};
    std::minstd_rand random(5);
    // On a busy machine, it takes more rounds until both phones are linked to their account.
    for (int round = 0; round < 45 || (diary.linked != 3 && round < 300); ++round) {
        server.SimulateFault(troubles[random() % std::size(troubles)]);
        const int which = static_cast<int>(random() % 2);
        const bool isOnline = random() % 5 != 0;
        diary.begun = 0;
        const pid_t child = fork();
        if (child == 0) Play(homes[which], server.Url(), which, isOnline, diary);
        const auto hasEnded = [&] { return waitpid(child, nullptr, WNOHANG) != 0; };
        bool isGone = false;
        while (diary.begun == 0 && !(isGone = hasEnded())) usleep(100);
        ASSERT_FALSE(isGone && diary.begun == 0) << "a phone crashed while it was starting, in round " << round;
        for (auto left = static_cast<int>(random() % 100); left > 0 && !isGone; --left) {
            usleep(1000);
            isGone = hasEnded();
        }
        if (!isGone) {
            kill(child, SIGKILL);
            waitpid(child, nullptr, 0);
        }
        server.EndFaults();
        ASSERT_FALSE(diary.hasLost) << "round " << round << ": phone " << which << " lost its game. It had reached level "
                                    << diary.level[which] << " and started again at level " << diary.found;
    }
    EXPECT_EQ(diary.linked, 3);

    const int32_t furthest = std::max(diary.level[0].load(), diary.level[1].load());
    for (const int which : {0, 1, 0, 1, 0, 1}) {
        HeadlessPhone phone(homes[which], server.Url());
        phone.Start(true);
        EXPECT_TRUE(phone.RunUntil([&] { return phone.hasRequestedReboot || (phone.IsSyncing() && phone.IsLinked()); }))
            << testing::PrintToString(phone.errors);
        if (!phone.hasRequestedReboot) {
            auto pushing = phone.container.Get<CloudSave::CloudSaveService>().PushNowAsync({});
            phone.RunUntil([&] { return pushing.IsDone(); });
        }
    }
    std::vector<int32_t> levels;
    for (const auto& home : homes) {
        HeadlessPhone phone(home, server.Url());
        phone.Start(false);
        levels.push_back(phone.Progress().currentLevel);
        EXPECT_EQ(phone.Progress().coinsCount, HeadlessPhone::CoinsAt(levels.back()));
    }
    EXPECT_EQ(levels[0], levels[1]);
    EXPECT_GE(levels[0], furthest);
    munmap(&diary, sizeof(Diary));
}

}
}
