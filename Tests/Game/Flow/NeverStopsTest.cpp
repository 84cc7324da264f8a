#include <gtest/gtest.h>

#include <random>

#include "Engine/Interface/Button.h"
#include "Game/Services/Analytics/IItemsAnalyticsService.h"
#include "Game/Services/Inventory/InventoryService.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Game/Session/PlayedLevel.h"
#include "Game/SingleLevel/SolverMoves.h"
#include "Game/SingleLevel/TouchPlayer.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using namespace Services;

// Writes down every coin that comes and goes.
struct Ledger : Analytics::IItemsAnalyticsService {
    int64_t coins = 0;
    std::map<std::string, int64_t> earned;  // by where they came from

    void TrackItemCollected(const Analytics::ItemsCollected& items) override {
        if (items.itemName != "coins") return;
        coins += items.itemsCollected;
        earned[items.source] += items.itemsCollected;
    }
    void TrackItemUsed(const Analytics::ItemsUsed& items) override {
        if (items.itemName == "coins") coins -= items.itemsUsed;
    }
};

// Plays on and on: levels well and badly, and in every window whatever button comes to hand.
class RestlessPlayer {
public:
    explicit RestlessPlayer(uint32_t seed) : m_random(seed) { m_phone.Start(); }

    void PlayTo(int32_t level) {
        for (int32_t reached = 0; reached < level;) {
            const double begin = m_time;
            while (Level() == reached) {
                Act();
                if (m_time - begin > MostSecondsForALevel) {
                    throw std::runtime_error("stuck in level " + std::to_string(reached + 1) + " at " +
                                             m_phone.OpenWindows() + "; the last steps were" + LastSteps());
                }
            }
            reached = Level();
        }
    }

    int32_t Level() { return m_phone.Get<Saves::UserDataService>().Data().userProgress.currentLevel; }
    int64_t Coins() { return m_phone.Get<Inventory::InventoryService>().Get(Inventory::InventoryElements::Coins).count; }
    Phone& Device() { return m_phone; }
    Ledger ledger;

private:
    static constexpr double MostSecondsForALevel = 1500;

    void Act() {
        const std::string windows = m_phone.OpenWindows();
        auto* level = m_phone.Get<Session::LevelOnTable>().level;
        if (windows == "GameplayWindow" && level) {
            PlayOn(*level);
        } else {
            PressAnything(windows);
        }
    }

    // Most levels are played well, some by throwing cards about, and now and then the player has enough.
    void PlayOn(Session::PlayedLevel& level) {
        if (level.Rules().World().gameState.currentState != Core::GameplayState::Game)
            return PressAnything("GameplayWindow");
        if (level.Rules().HasPlayingAnimations()) return Wait(0.1);
        if (&level != m_level) {
            m_level = &level;
            m_isPlayedWell = Chance(0.8);
            m_moves.clear();
        }
        if (Chance(0.01)) return PressAnything("GameplayWindow");
        const auto move = NextMove(level);
        if (!move) return PressAnything("GameplayWindow");
        SingleLevel::TouchPlayer hand(m_phone.Application().touches, level.Board(), level.Rules().World());
        hand.Begin(*move, {.drag = 0.05, .pause = 0});
        const int before = level.Rules().CurrentStepsCount();
        for (double time = 0; time < 5 && m_phone.Get<Session::LevelOnTable>().level == &level; time += FrameTime) {
            if (hand.Advance(FrameTime)) break;
            Wait(FrameTime);
        }
        Wait(0.05);
        if (m_phone.Get<Session::LevelOnTable>().level == &level && before == level.Rules().CurrentStepsCount())
            m_moves.clear();
    }

    std::optional<Core::MoveData> NextMove(Session::PlayedLevel& level) {
        if (const auto& guided = level.Board().Table().GuidedMove()) {
            m_moves.clear();
            const auto& source = level.Rules().World().containerEntities[guided->source].cardList;
            if (source.empty()) return std::nullopt;
            const bool isDrawn = guided->source == Core::LogicWorld::StockID;
            return Core::MoveData{.cardID = source.back(),
                                  .sourceContainerID = guided->source,
                                  .targetContainerID = guided->target,
                                  .moveType = isDrawn ? Core::MoveType::StockCard : Core::MoveType::PlaceToPlayStack};
        }
        if (m_moves.empty()) {
            m_moves = SingleLevel::FindWinningMoves(level.Now());
            std::ranges::reverse(m_moves);
        }
        if (m_moves.empty()) return std::nullopt;
        auto move = m_moves.back();
        m_moves.pop_back();
        // Somebody who plays badly draws and draws.
        if (!m_isPlayedWell && Chance(0.5)) {
            m_moves.clear();
            const auto& stock = level.Rules().World().containerEntities[Core::LogicWorld::StockID].cardList;
            if (!stock.empty()) {
                move = {.cardID = stock.back(),
                        .sourceContainerID = Core::LogicWorld::StockID,
                        .moveType = Core::MoveType::StockCard};
            }
        }
        return move;
    }

    void PressAnything(const std::string& windows) {
        std::vector<Engine::Object*> buttons;
        auto& interface = m_phone.Application().interface;
        interface.LayOut();
        m_phone.Application().world.Root().Find("Layers")->ForEach<Engine::Button>([&](Engine::Button& button) {
            if (!button.IsActive() || !button.interactable || IsLeftAlone(button.Owner())) return;
            const Engine::Object* hit = interface.HitTest(CenterOf(button.Owner()));
            if (hit && (hit == &button.Owner() || hit->IsBelow(button.Owner()))) buttons.push_back(&button.Owner());
        });
        if (buttons.empty()) return Wait(0.2);
        Engine::Object& button = *buttons[m_random() % buttons.size()];
        m_steps.push_back(windows + "/" + button.Name());
        const auto place = CenterOf(button);
        m_phone.Application().touches.Down(0, place);
        Wait(0.1);
        m_phone.Application().touches.Up(0, place);
        Wait(0.3);
    }

    // What leads out of the game, or changes all that is seen.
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

    static constexpr double FrameTime = 1.0 / 60;
    std::mt19937 m_random;
    Phone m_phone{
        [this](Engine::Container& container) { container.Instance(ledger).As<Analytics::IItemsAnalyticsService>(); }};
    Session::PlayedLevel* m_level = nullptr;
    bool m_isPlayedWell = true;
    std::vector<Core::MoveData> m_moves;
    double m_time = 0;
    std::vector<std::string> m_steps;
};

struct NeverStopsTest : testing::TestWithParam<uint32_t> {};

TEST_P(NeverStopsTest, SomebodyPlaysSixtyLevelsAndEveryCoinIsAccountedFor) {
    RestlessPlayer player(GetParam());
    player.PlayTo(60);
    EXPECT_EQ(player.Coins(), player.ledger.coins);
    EXPECT_TRUE(player.Device().errors.empty()) << player.Device().errors.front();
}

INSTANTIATE_TEST_SUITE_P(Players, NeverStopsTest, testing::Range(1u, 4u));

}
}
