#include <gtest/gtest.h>

#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Core/Systems/SystemCreator.h"
#include "Tools/Levels/LevelDealer.h"

namespace Tools::Levels {
namespace {

using namespace Game::Core;

// Plays a level without a screen.
class TutorialTable {
public:
    explicit TutorialTable(Game::Core::Levels::LevelDto level)
        : m_level(std::move(level)), m_context{.levelData = &m_level}, m_world(m_context, false, 0),
          m_systems(SystemCreator::CreateLogicSystems(m_world, m_context)) {
        for (const auto& system : m_systems) system->Initialize();
        Settle();
    }

    ContainerHandle Home(int number) const { return m_world.homeContainerEntities.at(static_cast<size_t>(number)); }
    ContainerHandle Stack(int number) const { return m_world.playStackContainerEntities.at(static_cast<size_t>(number)); }
    ContainerHandle PlaceOf(int card) { return Card(card).containerID; }
    const std::vector<CardHandle>& CardsIn(ContainerHandle place) { return m_world.containerEntities[place].cardList; }
    CardEntity& Card(int card) { return m_world.cardEntities[CardHandle{static_cast<uint16_t>(card)}]; }

    void Move(int card, ContainerHandle target) {
        const CardHandle handle{static_cast<uint16_t>(card)};
        m_world.cardSwapEventQueue.Add(CardEvent::OnCardPlaceRequest, CardEventData::Move(handle, PlaceOf(card), target));
        Settle();
    }

    void Draw() {
        m_world.cardSwapEventQueue.Add(CardEvent::OnStock,
                                       CardEventData::Move({}, LogicWorld::StockID, LogicWorld::WasteID));
        Settle();
    }

    int CategoriesCompleted() const { return m_world.gameState.categoriesCompleted; }

private:
    void Settle() {
        do {
            m_world.CleanSwapEventQueues();
            for (const auto& system : m_systems) system->ProcessQueue();
        } while (!m_world.IsEventQueueSwapEmpty());
        m_world.CleanSwapEventQueues();
    }

    Game::Core::Levels::LevelDto m_level;
    LogicDataContext m_context;
    LogicWorld m_world;
    SystemList m_systems;
};

class TutorialLevelTest : public testing::TestWithParam<const char*> {};

TEST_P(TutorialLevelTest, EveryStepOfTheTutorialIsAValidMove) {
    const LevelText text = ReadLevels(GetParam()).front();
    ASSERT_TRUE(text.isTutorial);
    TutorialTable table(std::get<Game::Core::Levels::LevelDto>(
        Game::Core::Levels::LevelDataHandler::Convert(DealLevel(text, {}, {}).level)));

    // The tutorial itself turns the four cards of the first stack face up and moves them home, as an example. The
    // player makes all later moves. `Steps` lists them, as FirstTutorialViewSystem.cpp does for the game.
    const std::vector<CardHandle> opened = table.CardsIn(table.Stack(0));
    ASSERT_EQ(opened.size(), 4u);
    for (size_t i = 0; i + 1 < opened.size(); ++i)
        table.Card(opened[i].index).logicalState = CardState::Under | CardState::Available;
    table.Move(opened.front().index, table.Home(0));
    ASSERT_EQ(table.PlaceOf(opened.front().index), table.Home(0));

    enum Target { ToCard, ToHome, ToStack, Drawn };
    struct Step {
        int card;
        Target target;
        int number;
    };
    constexpr Step Steps[] = {
        {6, ToHome, 1}, {7, ToCard, 6}, {9, ToCard, 7}, {11, ToHome, 2}, {13, ToCard, 11},
        {1, ToCard, 5}, {2, ToCard, 1}, {5, ToCard, 3}, {19, Drawn, 0},  {19, ToCard, 20},
        {0, Drawn, 0},  {0, ToHome, 0}, {3, ToCard, 0}, {4, ToCard, 3},  {14, ToStack, 0},
    };
    int completed = 0;
    for (const Step& step : Steps) {
        SCOPED_TRACE("card " + std::to_string(step.card));
        if (step.target == Drawn) {
            table.Draw();
            EXPECT_EQ(table.PlaceOf(step.card), LogicWorld::WasteID);
            continue;
        }
        const ContainerHandle target = step.target == ToCard   ? table.PlaceOf(step.number)
                                       : step.target == ToHome ? table.Home(step.number)
                                                               : table.Stack(step.number);
        EXPECT_EQ(table.CardsIn(target).empty(), step.target != ToCard);
        table.Move(step.card, target);
        const bool hasCompleted = table.CategoriesCompleted() > std::exchange(completed, table.CategoriesCompleted());
        EXPECT_TRUE(hasCompleted || table.PlaceOf(step.card) == target);
    }
    EXPECT_EQ(completed, 2);
}

INSTANTIATE_TEST_SUITE_P(Languages, TutorialLevelTest,
                         testing::Values("Assets/Levels/En/01 Hello.txt", "Assets/Levels/De/01 Moin.txt",
                                         "Assets/Levels/Es/01 Hola.txt"));

}
}
