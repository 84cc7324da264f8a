#include <gtest/gtest.h>

#include <random>
#include <set>

#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"
#include "Platform/Device/Device.h"
#include "Tests/Game/CloudSave/HeadlessPhone.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace std::chrono;
using Services::RewardsBuffer::RewardOrigin;
using Services::RewardsBuffer::RewardType;

void TravelTo(const char* zone) {
    setenv("TZ", zone, 1);
    tzset();
}

// A won level. Each member is the id of the event run that rewards the win, or empty if the event gives nothing.
struct Win {
    std::string streak;  // "next" if the win starts a new run, whose id is not known yet
    std::string digging;
};

class Traveller {
public:
    Traveller() {
        phone.SavePlayerWithWonLevels(30);
        ComeHome();
    }
    ~Traveller() { TravelTo("UTC"); }

    void ComeHome() {
        phone.Start();
        phone.WaitUntil([&] { return phone.IsOpen(Services::Windows::WindowsNames::MainWindow); });
        phone.Wait(1);
    }
    void Pass(Engine::Ticks time) {
        shift += time;
        Time().shift = shift;
        phone.Get<Services::Widgets::MainWidgetsOrchestrator>().RefreshAll();
    }
    void Return() {
        for (auto* listener : phone.Services().All<MainScreen::IMainScreenEntryListener>()) listener->OnMainScreenEntered();
        phone.RunInBackground(phone.Get<Services::RewardsBuffer::RewardsBufferService>().ClaimAllAsync());
        phone.Wait(0.2);
    }
    // `end` selects when the game is killed: 1 undoes the win, 2 to 4 are moments after the win. With other values, the
    // game keeps running.
    void WinLevel(Engine::Ticks playingTime, unsigned end) {
        auto& layers = phone.Get<Velmora::Layers::LayerCommunicatorService>();
        layers.Send(Services::Levels::LevelEnteredEvent{});
        NoteChests();
        const std::string streak = Streak().TakesPart() ? Streak().CurrentCalendarRunId() : "";
        Pass(playingTime);
        if (!streak.empty()) {
            EXPECT_EQ(Streak().CurrentCalendarRunId(), streak) << "a run must not end during a level";
        }
        auto& win = wins[Save().userProgress.currentLevel];
        const bool joins = !Streak().TakesPart() && Streak().GetResourceRewardAmountForWin() > 0;
        win.streak = joins ? "next" : Streak().TakesPart() ? Streak().CurrentCalendarRunId() : "";
        phone.Get<Engine::Worker>().Finish();
        phone.TakeSnapshot();
        // The digging event gives no spades before its stages are downloaded.
        win.digging = Digging().CanEnter() ? Digging().RunId("digging") : "";
        phone.Get<Session::LevelLifecycleService>().OnLevelWon();
        if (end == 1) {
            phone.KillAndRestoreSnapshot();
            return ComeHome();
        }
        if (end == 2) return Kill();
        layers.Send(Services::Levels::GameplayControllerStateEvent{Services::Levels::GameplayState::Win});
        if (end == 3) return Kill();
        Return();
        if (end == 4) Kill();
    }
    void Kill() {
        phone.Get<Engine::Worker>().Finish();
        phone.Kill();
        ComeHome();
    }

    Services::Saves::UserData& Save() { return phone.Get<Services::Saves::UserDataService>().Data(); }
    Services::Time::TestServerTime& Time() { return phone.Get<Services::Time::TestServerTime>(); }
    LiveOps::WinStreak::WinStreakService& Streak() { return phone.Get<LiveOps::WinStreak::WinStreakService>(); }
    LiveOps::Digging::DiggingService& Digging() { return phone.Get<LiveOps::Digging::DiggingService>(); }

    // The test's notes about one run of an event. They are kept in the player's save, in a part that these events do
    // not use. So a kill undoes the notes together with the event's progress.
    struct RunNote {
        int32_t& isOver;
        int32_t& lostKeys;
    };
    RunNote NoteOf(const std::string& run) {
        auto& notes = Save().questsData.entries;
        auto note = std::ranges::find(notes, run, &Services::Saves::QuestEntryData::questId);
        if (note == notes.end()) note = notes.insert(notes.end(), {.questId = run});
        return {note->status, note->progress};
    }

    void NoteChests() { chests[Streak().CurrentCalendarRunId()] = Save().winStreakData.lastClaimedMilestoneIndex + 1; }
    int32_t Waiting(RewardType type, RewardOrigin origin) {
        return Amount(phone.Get<Services::RewardsBuffer::RewardsBufferService>().GetAllUnclaimed(), type, origin);
    }

    Engine::Ticks shift{};
    bool isTimeKnown = true;
    std::map<int32_t, Win> wins;            // by level; a kill can undo the last win
    std::map<std::string, int32_t> chests;  // opened chests in each run of the streak
    Phone phone{[this](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [this](Services::Time::TestServerTime& time) {
            time.shift = shift;
            time.isSynced = time.isOnline = isTimeKnown;
        });
    }};
};

TEST(EventWeeksTest, RestartsAndTimeZonesNeitherLoseNorRepeatEventRewards) {
    Traveller player;
    std::mt19937 random(11);
    std::set<std::string> streaks;
    std::set<std::string> diggings;
    const int32_t hints = player.Save().userProgress.boosterHintCount;

    for (int step = 0; step < 280 && !testing::Test::HasFailure(); ++step) {
        SCOPED_TRACE("step " + std::to_string(step));
        const auto what = random() % 14;
        if (what < 3) player.Pass(hours(2 + random() % 28));
        if (what == 3) {
            constexpr const char* Zones[] = {"UTC", "Asia/Tokyo", "America/Los_Angeles", "Asia/Kolkata", "America/St_Johns"};
            TravelTo(Zones[random() % std::size(Zones)]);
        }
        if (what == 4) player.Kill();
        if (what == 5) {
            player.isTimeKnown = false;
            player.Kill();
            player.isTimeKnown = true;
            player.phone.RunInBackground(player.Time().ForceUpdateServerTimeAsync({}));
            player.phone.Wait(0.1);
        }
        if (what > 5 && what < 11) player.WinLevel(hours(random() % 4 == 0 ? random() % 72 : 0), random() % 8);
        if (what == 11) player.Streak().ClaimAllRewards();
        if (what == 12) player.Pass(-hours(random() % 20));
        if (what == 13 && player.Streak().ShouldPreventStreakLoss()) {
            const auto chest = player.Streak().CurrentStageProgressInfo().resourceInfo;
            player.NoteOf(player.Streak().CurrentCalendarRunId()).lostKeys += chest.currentProgress;
            player.Streak().LoseStreak();
        }
        player.phone.Wait(0.02 * static_cast<double>(random() % 100));

        auto& save = player.Save();
        std::erase_if(player.wins, [&](const auto& win) { return win.first >= save.userProgress.currentLevel; });
        if (player.Streak().TakesPart()) {
            const std::string run = player.Streak().CurrentCalendarRunId();
            streaks.insert(run);
            EXPECT_FALSE(player.NoteOf(run).isOver) << run << " has started twice";
            int32_t keys = player.Waiting(RewardType::Keys, RewardOrigin::WinStreak);
            for (int32_t stage = 0; stage < 5; ++stage) keys += LiveOps::WinStreak::KeysIn(save.winStreakData, stage);
            int32_t won = 0;
            for (auto& [level, win] : player.wins) {
                if (win.streak == "next") win.streak = run;
                won += win.streak == run;
            }
            // Once all chests are full, further keys are not counted.
            if (keys < 15) {
                EXPECT_EQ(keys + player.NoteOf(run).lostKeys, won) << run;
            }
        } else if (player.Time().isSynced) {
            player.NoteOf(player.Streak().CurrentCalendarRunId()).isOver = true;
        }
        player.NoteChests();
        // The third chest of each run contains a hint.
        const auto thirds = std::ranges::count_if(player.chests, [](const auto& run) { return run.second >= 3; });
        EXPECT_EQ(save.userProgress.boosterHintCount - hints, thirds);

        if (player.Digging().TakesPart()) {
            const std::string run = player.Digging().RunId("digging");
            diggings.insert(run);
            EXPECT_FALSE(player.NoteOf(run).isOver) << run << " has started twice";
            const auto won = std::ranges::count(player.wins, run, [](const auto& win) { return win.second.digging; });
            EXPECT_EQ(player.Digging().Tokens() + player.Waiting(RewardType::DiggingTokens, RewardOrigin::Events),
                      12 + 4 * won);
        } else if (player.Time().isSynced) {
            player.NoteOf(player.Digging().RunId("digging")).isOver = true;
            EXPECT_EQ(player.Digging().Tokens(), 0);
        }
    }
    EXPECT_GT(streaks.size(), 3);
    EXPECT_GT(diggings.size(), 3);
    for (const auto& error : player.phone.errors) ADD_FAILURE() << error;
}

TEST(EventWeeksTest, AnOpenGameUpdatesItsEventsAndOffers) {
    Phone phone([](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [](Services::Time::TestServerTime&) {});
    });
    const auto start = [&] {
        phone.Start();
        phone.WaitFor(Services::Windows::WindowsNames::MainWindow);
        phone.Wait(1);
    };
    const auto buttons = [&] {
        std::set<std::string> shown;
        for (const auto& widget : phone.Get<Services::Configuration::MainWidgetsConfig>().widgets) {
            const auto* state = phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet(widget.id);
            if (state && state->isVisible) shown.insert(widget.id);
        }
        return shown;
    };
    const auto openTab = [&](const Velmora::Windows::WindowId& window) {
        phone.Get<Services::NavigationBar::NavigationBarTabRequests>().TabRequested.Fire(window.ToString());
        phone.WaitFor(window);
    };
    phone.SavePlayerWithWonLevels(30);
    start();
    for (int day = 0; day < 21; ++day) {
        SCOPED_TRACE(day);
        const bool hasPopup = day / 7 == 1, isInShop = day / 7 == 2;
        if (hasPopup) phone.Press("Settings");
        if (isInShop) openTab(Services::Windows::GameWindowsNames::ShopView);
        phone.StayInBackground(24 * 3600);
        if (hasPopup) phone.Press("Main/Panel/Close");
        if (isInShop) openTab(Services::Windows::WindowsNames::MainWindow);
        phone.Wait(1);
        const auto shown = buttons();
        start();
        EXPECT_EQ(shown, buttons());
    }
}

TEST(EventWeeksTest, ButtonsAppearOnTheMainScreenWhenTheirDownloadsEnd) {
    Services::SharedBackend cloud;
    sys_days day;
    Phone phone([&](Engine::Container& container) {
        container.Get<Platform::Device>().network = Platform::NetworkReachability::None;
        Services::Time::InstallTestServerTime(container, [&](Services::Time::TestServerTime& time) {
            time.shift = day + hours(12) - time.frame.Clock().UtcNow();
        });
    });
    phone.backend = cloud.Url();
    phone.SavePlayerWithWonLevels(30);
    for (const auto& [event, begin] :
         {std::pair("digging_event", 2026y / 1 / 5), std::pair("puzzle_event", 2026y / 1 / 9)}) {
        SCOPED_TRACE(event);
        day = begin;
        cloud.SimulateFault({.times = 1'000'000, .status = 503});
        phone.Start();
        phone.WaitFor(Services::Windows::WindowsNames::MainWindow);
        phone.Wait(10);
        const auto isShown = [&] {
            const auto* state = phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet(event);
            return state && state->isVisible;
        };
        EXPECT_FALSE(isShown());
        cloud.EndFaults();
        phone.Get<Platform::Device>().network = Platform::NetworkReachability::LocalNetwork;
        phone.Wait(6);  // the sign-in is retried every five seconds
        EXPECT_TRUE(isShown());
    }
}

}
}
