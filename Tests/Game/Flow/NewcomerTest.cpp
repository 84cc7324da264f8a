#include <gtest/gtest.h>

#include <random>

#include "Game/Board/Table/BoardView.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Session/PlayedLevel.h"
#include "Game/SingleLevel/SolverPlayer.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

// A new player who reads nothing. Between two moves they tap the empty table, or cards that should be dragged, also
// during animations.
class Newcomer {
public:
    explicit Newcomer(uint32_t seed) : m_random(seed) {
        phone.opensPopups = true;
        phone.Start();
        m_levelEntered =
            phone.Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<Services::Levels::LevelEnteredEvent>(
                [this](const auto&) { m_isLevelNew = true; });
    }

    void PlayTo(int32_t level) {
        while (Level() < level) {
            const int32_t reached = Level();
            const double end = m_time + MostSecondsForALevel;
            while (Level() == reached) {
                if (m_time > end) Fail("the level does not end");
                Act();
            }
        }
    }

    Phone phone;

private:
    static constexpr double MostSecondsForALevel = 600;

    void Act() {
        const int32_t coins =
            phone.Get<Services::Inventory::InventoryService>().Get(Services::Inventory::InventoryElements::Coins).count;
        if (coins < std::exchange(m_coins, coins)) Fail("coins were lost without a purchase");
        auto* level = phone.Get<Session::CurrentLevel>().level;
        const bool isPlaying = phone.OpenWindows() == "GameplayWindow" && level &&
                               level->Rules().World().gameState.currentState == Core::GameplayState::Game;
        if (!isPlaying) return CloseWhatIsOpen();
        // This tutorial accepts only a tap on the joker.
        if (phone.IsShown("WildJokerTutorial")) return phone.Press("WildJoker");
        if (std::exchange(m_isLevelNew, false)) return LookForPause();
        WaitForHand(*level);
        for (int slips = Number(0, 2); slips > 0; --slips) Slip(*level);
        WaitForHand(*level);
        MakeMove(*level);
    }

    // From the second level on, the pause button must appear and open the pause window.
    void LookForPause() {
        if (Level() == 0) return;
        std::vector<Engine::Object*> buttons;
        auto pause = buttons.end();
        for (const double end = m_time + 8; pause == buttons.end() || (*pause)->Scale().x < 0.9f; Wait(0.1)) {
            if (phone.IsShown("WildJokerTutorial")) phone.Press("WildJoker");
            if (phone.OpenWindows() != "GameplayWindow") CloseWhatIsOpen();
            if (m_time > end) Fail("the pause button does not appear");
            buttons = phone.Buttons();
            pause = std::ranges::find(buttons, "Pause", &Engine::Object::Name);
        }
        phone.Press(**pause);
        Wait(0.5);
        if (!phone.IsOpen(Services::Windows::WindowsNames::PauseWindow)) Fail("the pause window does not open");
    }

    void Slip(const Session::PlayedLevel& level) {
        const Board::BoardView& board = level.Board().View();
        const auto& world = level.Rules().World();
        const auto& stacks = world.playStackContainerEntities;
        const auto& guided = level.Board().Table().GuidedMove();
        const auto touched = guided ? guided->source : stacks[Number(0, static_cast<int>(stacks.size()) - 1)];
        const auto& cards = world.containerEntities[touched].cardList;
        if (touched == Core::LogicWorld::StockID || cards.empty() || Number(0, 3) == 0) {
            // Taps the empty table.
            return Tap(board.camera->ToScreen(board.homeSlots->WorldPosition() + Engine::Vector2{0, 2.5f}));
        }
        Tap(board.camera->ToScreen(level.Board().Table().CardOf(cards.back()).Owner().WorldPosition()));
    }

    void WaitForHand(Session::PlayedLevel& level) {
        const auto& guided = level.Board().Table().GuidedMove();
        if (!guided) return;
        for (const double end = m_time + 8; !IsHandShown(level); Wait(0.1)) {
            if (!level.Board().Table().GuidedMove()) return;
            if (m_time > end) Fail("the tutorial allows only one move, but no hand shows it");
        }
    }
    static bool IsHandShown(const Session::PlayedLevel& level) {
        return std::ranges::any_of(level.Board().View().Owner().Children(), [](const auto& child) {
            const Engine::Object* hand = child->Find("Hand");
            return hand && hand->IsActive();
        });
    }

    void MakeMove(const Session::PlayedLevel& level) {
        const SingleLevel::SolverPlayer hand(phone.Services());
        const int moves = level.Rules().CurrentStepsCount();
        const auto& current = phone.Get<Session::CurrentLevel>().level;
        for (const double end = m_time + 10; current == &level && moves == level.Rules().CurrentStepsCount();) {
            if (m_time > end) Fail("no move is possible");
            Wait(1.0 / 60);
        }
    }

    void CloseWhatIsOpen() {
        const auto buttons = phone.Buttons();
        for (const char* name :
             {"Close", "KeepPlaying", "Next", "Play", "Ok", "Skip", "Continue", "Join", "StackButton", "Screen"}) {
            const auto button = std::ranges::find(buttons, name, &Engine::Object::Name);
            if (button == buttons.end() || (button != buttons.end() - 1 && Number(0, 3) == 0)) continue;
            phone.Press(**button);
            break;
        }
        Wait(0.3);
    }

    void Tap(Engine::Vector2 place) {
        phone.Application().touches.Down(0, place);
        Wait(0.05);
        phone.Application().touches.Up(0, place);
        Wait(0.1);
    }
    void Wait(double seconds) {
        phone.Wait(seconds);
        m_time += seconds;
    }
    int Number(int least, int most) { return std::uniform_int_distribution(least, most)(m_random); }
    int32_t Level() { return phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel; }
    [[noreturn]] void Fail(const std::string& what) {
        std::string story =
            "level " + std::to_string(Level() + 1) + ": " + what + "; open windows: " + phone.OpenWindows() + "; buttons:";
        for (const auto* button : phone.Buttons()) story += " " + button->Name();
        throw std::runtime_error(story);
    }

    std::mt19937 m_random;
    Engine::Subscription m_levelEntered;
    bool m_isLevelNew = false;
    int32_t m_coins = 0;
    double m_time = 0;
};

struct NewcomerTest : testing::TestWithParam<uint32_t> {};

TEST_P(NewcomerTest, APlayerWhoReadsNothingReachesLevelTwelve) {
    Newcomer newcomer(GetParam());
    newcomer.PlayTo(11);
    EXPECT_TRUE(newcomer.phone.errors.empty()) << newcomer.phone.errors.front();
}

INSTANTIATE_TEST_SUITE_P(Players, NewcomerTest, testing::Range(1u, 4u));

TEST(StartBalanceTest, CoinsFromTheFirstLevelDoNotReplaceTheStartBalance) {
    Phone phone;
    phone.Start();
    phone.WaitFor(Services::Windows::WindowsNames::GameplayWindow);
    int32_t& coins = phone.Get<Services::Saves::UserDataService>().Data().userProgress.coinsCount;
    coins = 30;
    phone.WinLevel();
    EXPECT_EQ(coins, 30 + phone.Get<Services::Configuration::SoftCurrencyConfig>().startBalance);
}

}
}
