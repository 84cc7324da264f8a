#include "Game/Gallery/Scenes/StoryScenes.h"

#include "Game/Board/Boosters/StarterBoosterStartAnimation.h"
#include "Game/Core/Levels/GoldenCardHelper.h"
#include "Game/Core/Rules/StarterBoosterHelper.h"
#include "Game/Services/Content/Levels/ShippedLevels.h"
#include "Game/SingleLevel/LevelInPlay.h"
#include "Game/SingleLevel/SolverMoves.h"
#include "Game/SingleLevel/TouchPlayer.h"

namespace Game::Gallery::inline Scenes {

using namespace Core;
using Engine::Task;

namespace {

constexpr double SecondsToDeal = 1.7;

// A level that is played by a simulated player, who touches the cards.
class Story {
public:
    Story(Engine::Application& application, std::string_view levelId, SingleLevel::LevelExtras extras, Board::Look look)
        : m_application(application) {
        const auto& entry = m_levels.Find(levelId);
        auto [read, pictures] = m_levels.Read(entry);
        level = m_levels.Prepare(read, entry);
        if (extras.hasGoldenCards) Levels::GoldenCardHelper::PlaceGoldenCards(level, 4, {}, [] { return 0.4f; });
        play = std::make_unique<SingleLevel::LevelInPlay>(application, m_audio, level, std::move(pictures), look,
                                                          std::move(extras));
        m_player.emplace(application.touches, play->Board(), World());
    }

    LogicWorld& World() { return play->Rules().World(); }
    Engine::Templates& Templates() { return m_application.templates; }
    Services::Audio::AudioSourceManager& Audio() { return m_audio; }
    auto Seconds(double seconds) { return m_application.frame.Seconds(seconds); }

    Task<> Play(MoveData move) {
        m_player->Begin(move, {});
        while (!m_player->Advance(m_application.frame.Delta())) co_await m_application.frame.Next();
        co_await Seconds(0.2);
    }

    template <class Work>
    void Tell(Work work) {
        m_telling.Run(work, std::ref(*this));
    }

    Levels::LevelDto level;
    std::unique_ptr<SingleLevel::LevelInPlay> play;

private:
    Engine::Application& m_application;
    Services::Levels::ShippedLevels m_levels{"en"};
    Engine::Sound::Mixer m_mixer;
    Services::Audio::AudioSourceManager m_audio{m_mixer};
    std::optional<SingleLevel::TouchPlayer> m_player;
    Engine::TaskScope m_telling{m_application.frame.Errors()};
};

Task<> Solve(Story& story) {
    co_await story.Seconds(SecondsToDeal);
    for (const MoveData& move : SingleLevel::FindWinningMoves(story.level)) co_await story.Play(move);
}

// Whether dropping the booster on this stack has a visible effect. A magnet that pulls a card out of the same stack has
// none.
bool IsOfUse(const LogicWorld& world, const CardEntity& booster, ContainerHandle stackID) {
    const ContainerEntity& stack = world.containerEntities[stackID];
    if (booster.IsHammer()) return StarterBoosterHelper::CanPlaceHammer(world, booster, stack);
    const auto placement = StarterBoosterHelper::CanPlaceMagnet(world, booster, stack, nullptr);
    return placement.isAllowed && placement.targetCardID &&
           world.cardEntities[*placement.targetCardID].containerID != stackID;
}

Task<> UseBooster(Story& story, CardType type) {
    co_await story.Seconds(SecondsToDeal);
    LogicWorld& world = story.World();
    const auto& waste = world.containerEntities[LogicWorld::WasteID].cardList;
    while (waste.empty() || world.cardEntities[waste.back()].cardType != type) {
        if (world.containerEntities[LogicWorld::StockID].IsEmpty()) co_return;
        co_await story.Play({.moveType = MoveType::StockCard});
    }
    co_await story.Seconds(0.5);
    const CardEntity& booster = world.cardEntities[waste.back()];
    for (const ContainerHandle stackID : world.playStackContainerEntities) {
        if (!IsOfUse(world, booster, stackID)) continue;
        co_await story.Play(
            {.cardID = waste.back(), .sourceContainerID = LogicWorld::WasteID, .targetContainerID = stackID});
        co_return;
    }
}

Task<> AskForHints(Story& story) {
    co_await story.Seconds(SecondsToDeal);
    while (true) {
        story.play->Window().OnHintUsed.Fire();
        co_await story.Seconds(3.5);
        co_await story.Play({.moveType = MoveType::StockCard});
        co_await story.Seconds(0.5);
    }
}

Task<> BringBoosters(Story& story) {
    co_await story.Seconds(0.3);
    Board::BoardView& board = story.play->Board().View();
    auto& animation =
        *story.Templates().Create("Board/Boosters/Start", board.Owner()).Get<Board::StarterBoosterStartAnimation>();
    co_await animation.Play({.isMagnetEnabled = true,
                             .isHammerEnabled = true,
                             .stock = board.stock->stockCards->WorldPosition() + board.stock->Top()},
                            story.Audio());
}

template <class Work>
void Tell(std::vector<Scene>& scenes, const std::string& name, std::string levelId, SingleLevel::LevelExtras extras,
          Work work) {
    for (const Board::Look look : {Board::Look::Classic, Board::Look::New}) {
        scenes.push_back({name + " " + Board::NameOf(look), [=](Engine::Application& application) -> std::shared_ptr<void> {
                              auto story = std::make_shared<Story>(application, levelId, extras, look);
                              story->Tell(work);
                              return story;
                          }});
    }
}

}

std::vector<Scene> StoryScenes() {
    const auto use = [](CardType type) { return [type](Story& story) { return UseBooster(story, type); }; };
    std::vector<Scene> scenes;
    Tell(scenes, "Board/A hint", "12", {}, AskForHints);
    Tell(scenes, "Board/Boosters arrive", "12", {}, BringBoosters);
    Tell(scenes, "Board/Golden cards", "12", {.hasGoldenCards = true}, Solve);
    Tell(scenes, "Board/Hammer", "12", {.boosters = {BoosterType::Hammer}}, use(CardType::Hammer));
    Tell(scenes, "Board/Locks", "28", {}, Solve);
    Tell(scenes, "Board/Magnet", "12", {.boosters = {BoosterType::Magnet}}, use(CardType::Magnet));
    Tell(scenes, "Board/Played", "12", {}, Solve);
    return scenes;
}

}
