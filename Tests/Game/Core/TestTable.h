#pragma once

#include <memory>
#include <ostream>
#include <string>
#include <string_view>
#include <vector>

#include "Game/Core/Gameplay/CoreGameplayController.h"

namespace Game::Core {

// A level for tests. Its layout, the moves and their results are written as text:
//
//   TestTable table("stock a2 | home A | stack ?b1 a1 | stack B");
//   table.Play("a1 > home0");   // "placed a1"
//   table.Layout();             // "stock a2 | waste | home A a1 | stack b1 | stack B"
//
// The bottom card of a pile comes first. Cards and their marks:
//
//   A        a category card, which needs all its words; A=3 needs only three
//   a1       a word of category A; a1=2 is the second word of an ordered category
//   a^ a_    the halves of a puzzle, which join into the word a*
//   @ + %    a joker, a magnet, a hammer
//   ?a1      a card that is face down
//   a1$      a golden card
//   a1!Y2    a card that two yellow keys unlock; Layout() shows it as a1!
//   a1'Y1    a card that carries one yellow key
//   ~a1 ~@   only from Layout(): a card under a joker, and a joker under a card
//
// Moves: "a1 > stack0", "deal", "restore", "joker > stack0", "undo", "hint".
class TestTable : public IGameplayBoard {
public:
    struct Options {
        int movesLimit = 100;
        std::vector<BoosterType> boosters;
        MagnetSearchSequence magnetSearchSequence;
        InGameStreakConfig streak;
        Levels::InGameStreakProgress savedStreak;
        bool isCascadeEventAvailable = false;
        const Log* log = &Log::Terminal();
    };

    explicit TestTable(std::string_view layout) : TestTable(layout, Options{}) {}
    TestTable(std::string_view layout, Options options);
    TestTable(Levels::LevelDto level, Options options);
    ~TestTable() override;

    // Makes a move and returns the result of RunFrame.
    std::string Play(std::string_view request);
    std::string Layout() const;

    LogicWorld& World() { return m_controller->World(); }
    CoreGameplayController& Controller() { return *m_controller; }
    CardHandle Card(std::string_view name) const;
    ContainerHandle Container(std::string_view name) const;

    // Adds an event for the next frame.
    void Post(CardEvent event, const CardEventData& payload) { World().cardSwapEventQueue.Add(event, payload); }
    // Runs two frames, because some rules react to events of the frame before. Returns the events in their order.
    std::string RunFrame();

    const Levels::LevelSaveDto& Saved() const { return m_services->saved; }
    const Levels::InGameStreakProgress& SavedStreak() const { return m_services->savedStreak; }
    bool IsOnlyRestoreStockAvailable() const { return m_isOnlyRestoreStockAvailable; }

private:
    struct Services : IStarterBoosterService, ILevelSaveProgressService {
        std::vector<BoosterType> boosters;
        MagnetSearchSequence magnetSearchSequence;
        Levels::LevelSaveDto saved;
        Levels::InGameStreakProgress savedStreak;

        bool IsAnyBoosterAvailable(int32_t) const override { return !boosters.empty(); }
        bool IsBoosterAvailable(BoosterType type, int32_t) const override {
            return std::ranges::find(boosters, type) != boosters.end();
        }
        const MagnetSearchSequence* GetMagnetSearchSequence(int32_t) const override { return &magnetSearchSequence; }
        bool ShouldSpendMoveOnBooster() const override { return false; }

        void SaveCurrentLevelState(Levels::LevelSaveDto data, SaveOption) override { saved = std::move(data); }
        Levels::InGameStreakProgress GetInGameStreakSave() const override { return savedStreak; }
        void SaveInGameStreak(const Levels::InGameStreakProgress& progress) override { savedStreak = progress; }
    };
    class Recorder;

    void CreateViewSystems(SystemList&, const GameplayWorlds&) override {}
    void CreateObservableSystems(SystemList& observableSystems, const GameplayWorlds& worlds) override;
    void CleanSwapEventQueues() override {}
    bool IsEventQueueEmpty() const override { return true; }
    bool HasPlayingFeedback() const override { return false; }
    int32_t VisualFeedbackShows() const override { return 3; }
    int32_t PlayedTime() const override { return 42; }
    int32_t PaidRestoreCount() const override { return 1; }
    void SetOnlyRestoreStockAvailable(bool isAvailable) override { m_isOnlyRestoreStockAvailable = isAvailable; }

    std::string NameOf(CardHandle cardID) const;
    std::string NameOf(ContainerHandle containerID) const;

    Levels::LevelDto m_level;
    std::unique_ptr<Services> m_services = std::make_unique<Services>();
    LogicDataContext m_context;
    std::vector<std::string> m_events;
    bool m_isOnlyRestoreStockAvailable = false;
    std::unique_ptr<CoreGameplayController> m_controller;
};

// Two stacks that always allow another move, so that the level is not lost.
inline const std::string AlwaysAMove = " | stack ?Z z1 | stack z2";

// An example of a rule: a layout, a request, and the events and the layout that follow.
struct Position {
    const char* rule;
    const char* layout;
    const char* request;
    const char* events;
    const char* layoutAfter;

    friend void PrintTo(const Position& position, std::ostream* out) { *out << position.rule; }
};

Levels::LevelDto ReadLevel(std::string_view layout, int movesLimit = 100);

}
