#include <gtest/gtest.h>

#include <random>

#include "Game/Board/Table/BoardView.h"
#include "Game/Services/Connections/Analytics/Senders/IItemsAnalyticsService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Session/PlayedLevel.h"
#include "Game/SingleLevel/SolverPlayer.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

struct CoinLedger : Services::Analytics::IItemsAnalyticsService {
    int64_t coins = 0;

    void TrackItemCollected(const Services::Analytics::ItemsCollected& items) override {
        if (items.itemName == "coins") coins += items.itemsCollected;
    }
    void TrackItemUsed(const Services::Analytics::ItemsUsed& items) override {
        if (items.itemName == "coins") coins -= items.itemsUsed;
    }
};

// Plays without a break: most levels well and some badly, and presses random buttons in windows.
class RestlessPlayer {
public:
    explicit RestlessPlayer(uint32_t seed) : m_random(seed) { m_phone.Start(); }

    void PlayTo(int32_t level) {
        for (int32_t reached = 0; reached < level;) {
            m_levelBegan = m_time;
            while (Level() == reached) {
                Act();
                if (m_time - m_levelBegan > MostSecondsForALevel) {
                    throw std::runtime_error("stuck in level " + std::to_string(reached + 1) + " at " +
                                             m_phone.OpenWindows() + "; last steps:" + LastSteps());
                }
            }
            reached = Level();
        }
    }

    int32_t Level() { return m_phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel; }
    int64_t Coins() {
        return m_phone.Get<Services::Inventory::InventoryService>().Get(Services::Inventory::InventoryElements::Coins).count;
    }
    Phone& Device() { return m_phone; }
    CoinLedger ledger;

private:
    // The slowest levels take 2,000 seconds.
    static constexpr double MostSecondsForALevel = 6000;

    void Act() {
        AnswerPaymentPages();
        const std::string windows = m_phone.OpenWindows();
        const auto* table = m_phone.Get<Session::CurrentLevel>().level;
        const bool isPlaying = windows == "GameplayWindow" && table &&
                               table->Rules().World().gameState.currentState == Core::GameplayState::Game;
        // If the player has too few coins in a level, the game may open the shop. The player then presses more buttons,
        // to find another way to continue.
        if (windows == "GameplayWindow ShopView") m_wasSentToShop = true;
        if (isPlaying && !Chance(m_wasSentToShop ? 0.4 : 0.02)) {
            PlayOn(*table);
        } else {
            PressAnything(windows);
        }
    }

    // Pays for half of the orders that the game has opened in the browser, and cancels the others.
    void AnswerPaymentPages() {
        for (const std::string& page : std::exchange(m_phone.browser.opened, {})) {
            if (page.find("/checkout/") != std::string::npos) m_phone.AnswerPage(page, Chance(0.5) ? "pay" : "cancel");
        }
    }

    // The solver plays most levels. In the others the player only draws cards, until the solver takes over.
    void PlayOn(const Session::PlayedLevel& level) {
        if (std::exchange(m_level, &level) != &level) {
            m_isPlayedWell = Chance(0.75);
            m_wasSentToShop = false;
        }
        if (m_isPlayedWell) {
            if (!m_hand) m_hand.emplace(m_phone.GameServices());
            const int moves = level.Rules().CurrentStepsCount();
            Wait(3);
            m_isPlayedWell =
                m_phone.Get<Session::CurrentLevel>().level != &level || moves != level.Rules().CurrentStepsCount();
            return;
        }
        m_hand.reset();
        m_isPlayedWell = Chance(0.005);
        const Board::BoardView& board = level.Board().View();
        const int moves = level.Rules().CurrentStepsCount();
        Tap(board.camera->ToScreen(board.stock->stockCards->WorldPosition()));
        const bool isOver = m_phone.Get<Session::CurrentLevel>().level != &level;
        if (isOver || moves != level.Rules().CurrentStepsCount()) return;
        m_isPlayedWell = Chance(0.1);
        PressAnything(m_phone.OpenWindows());
    }

    void PressAnything(const std::string& windows) {
        if (m_hand) {
            m_hand.reset();
            m_phone.Application().touches.Up(0, {});
        }
        // Lives come back with time.
        if (windows.ends_with("NeedMoreLivesPopup") && Chance(0.3)) return m_phone.StayInBackground(3 * 3600);
        std::vector<Engine::Object*> buttons = m_phone.Buttons();
        std::erase_if(buttons, [](const auto* each) { return IsLeftAlone(*each); });
        // Without this limit, the player could keep buying things and never finish the level.
        if (m_time - m_levelBegan > 300) std::erase_if(buttons, [](const auto* each) { return each->Name() == "Buy"; });
        // Now and then the player waits, so that animations can finish.
        if (buttons.empty() || Chance(0.2)) return Wait(2);
        const auto close = std::ranges::find(buttons, "Close", &Engine::Object::Name);
        // The shop has many buttons, so a random tap would rarely close it.
        const bool isLeaving = windows.ends_with("ShopView") && close != buttons.end() && Chance(0.5);
        Engine::Object& button = isLeaving ? **close : *buttons[m_random() % buttons.size()];
        m_steps.push_back(windows + "/" + button.Name());
        Tap(CenterOf(button));
    }

    void Tap(Engine::Vector2 place) {
        auto& touches = m_phone.Application().touches;
        touches.Down(0, place);
        Wait(0.1);
        touches.Up(0, place);
        Wait(0.3);
    }

    static bool IsLeftAlone(const Engine::Object& button) {
        static const std::set<std::string> names{"Delete", "ContactUs", "Language", "Restore", "About"};
        return names.contains(button.Name());
    }
    static Engine::Vector2 CenterOf(const Engine::Object& object) {
        return object.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
    }

    bool Chance(double part) { return std::uniform_real_distribution<>(0, 1)(m_random) < part; }
    void Wait(double seconds) {
        m_phone.Wait(seconds);
        m_time += seconds;
    }
    std::string LastSteps() const {
        std::string all;
        for (size_t i = m_steps.size() - std::min<size_t>(m_steps.size(), 30); i < m_steps.size(); ++i)
            all += "\n  " + m_steps[i];
        return all;
    }

    std::mt19937 m_random;
    Phone m_phone{[this](Engine::Container& container) {
        container.Instance(ledger).As<Services::Analytics::IItemsAnalyticsService>();
    }};
    std::optional<SingleLevel::SolverPlayer> m_hand;
    const Session::PlayedLevel* m_level = nullptr;
    bool m_isPlayedWell = true;
    bool m_wasSentToShop = false;
    double m_time = 0;
    double m_levelBegan = 0;
    std::vector<std::string> m_steps;
};

struct SixtyLevelsTest : testing::TestWithParam<uint32_t> {};

TEST_P(SixtyLevelsTest, SixtyLevelsCanBePlayedAndEveryCoinIsReported) {
    RestlessPlayer player(GetParam());
    player.PlayTo(60);
    EXPECT_EQ(player.Coins(), player.ledger.coins);
    EXPECT_TRUE(player.Device().errors.empty()) << player.Device().errors.front();
}

INSTANTIATE_TEST_SUITE_P(Players, SixtyLevelsTest, testing::Range(1u, 4u));

}
}
