#include "Game/Level/TutorialPopups.h"

#include <algorithm>
#include <cmath>

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Session/LevelObservation.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Level {

using namespace Services::LayerCommunication;
using enum GameplayStartupStep;
using Services::Saves::UserData;
using Velmora::Input::VibrationType;

const LevelTutorialStory& StoryOf(GameplayStartupStep step) {
    constexpr auto magnet = [](UserData& save) -> bool& { return save.starterBoosterData.isMagnetCardTutorialShown; };
    constexpr auto hammer = [](UserData& save) -> bool& { return save.starterBoosterData.isHammerCardTutorialShown; };
    static const LevelTutorialStory all[] = {
        {.step = InGameStreakTutorial, .thenShows = CustomGamePlayState::ShowWildJokerTutorial},
        {.step = WildJokerTutorial,
         .placement = TutorialPlacement::Joker,
         .screenName = "joker",
         .thenShows = CustomGamePlayState::WildJokerTutorial,
         .keepsWinStreak = true},
        {.step = LockersTutorial,
         .shown = [](UserData& save) -> bool& { return save.lockersTutorialData.isTutorialShown; },
         .keepsWinStreak = true},
        {.step = MagnetCardTutorial,
         .shown = magnet,
         .placement = TutorialPlacement::MagnetCard,
         .onPress = VibrationType::RigidImpact},
        {.step = HammerCardTutorial,
         .shown = hammer,
         .placement = TutorialPlacement::HammerCard,
         .onPress = VibrationType::RigidImpact},
        {.step = GoldenCardTutorial,
         .shown = [](UserData& save) -> bool& { return save.cascadeEventsData.persistentData.isGoldenCardTutorialShown; }},
        {.step = PuzzleCardTutorial,
         .shown = [](UserData& save) -> bool& { return save.puzzleCardTutorialData.isTutorialShown; },
         .placement = TutorialPlacement::PuzzleCard,
         .screenName = "puzzle_card",
         .keepsWinStreak = true},
        {.step = MagnetPuzzleCardTutorial,
         .shown = magnet,
         .placement = TutorialPlacement::MagnetCardPuzzle,
         .onPress = VibrationType::RigidImpact},
        {.step = HammerLockerCardTutorial,
         .shown = hammer,
         .placement = TutorialPlacement::HammerCardLocker,
         .onPress = VibrationType::RigidImpact},
        {.step = OrderedCategoryTutorial,
         .shown = [](UserData& save) -> bool& { return save.orderedCategoryTutorialData.isTutorialShown; },
         .placement = TutorialPlacement::OrderedCategory,
         .screenName = "ordered_category",
         .keepsWinStreak = true},
    };
    return *std::ranges::find(all, step, &LevelTutorialStory::step);
}

void LevelTutorialPresenterBase::Initialize() {
    On(View().ContinueClicked, [this] { return OnContinueClicked(); });
    if (m_story.shown) {
        m_story.shown(m_userData.Data()) = true;
        m_userData.SavePlayerData();
    }
    Get<Session::LevelObservation>().Provider().tutorialStopWatch.Reset();
    const std::string screenName = m_story.screenName;
    auto& analytics = Get<Services::Analytics::GameplayScreenAnalytics>();
    if (IsStreak()) analytics.SendScreenShowEvent("gamescreen", "ingame_streak_tutorial");
    if (!screenName.empty()) analytics.SendPopupShowEvent({.placement = "in_game", .screenName = screenName});
    if (IsStreak() || !screenName.empty()) m_vibration.Play(VibrationType::Success);
}

Task<> LevelTutorialPresenterBase::OnContinueClicked() {
    if (m_story.onPress != VibrationType::Selection) m_vibration.Play(m_story.onPress);
    const std::string screenName = m_story.screenName;
    if (!screenName.empty()) {
        Get<Services::Analytics::GameplayScreenAnalytics>().SendPopupActionEvent(
            {.placement = "in_game", .screenName = screenName, .action = "tutorial_" + screenName});
    }
    if (m_story.placement) {
        auto& watch = Get<Session::LevelObservation>().Provider().tutorialStopWatch;
        Get<Services::Analytics::TutorialAnalytics>().SendTutorialStepEvent(
            {.step = StepNumber,
             .seconds = static_cast<int32_t>(std::lrint(watch.ElapsedTime())),
             .placement = *m_story.placement});
        watch.Reset();
    }
    if (IsStreak()) {
        // The flag is saved only now. If the game is closed before the player presses the button, the tutorial is shown
        // again.
        m_userData.Data<Services::Saves::InGameStreakData>().shouldShowInGameStreakTutorial = false;
        m_userData.SavePlayerData();
    }
    if (m_story.keepsWinStreak) Get<Services::LiveOps::IWinStreakService>().SetUserAcceptedLoseStreak(false);
    co_await CloseAsync();
    auto& layers = Get<Velmora::Layers::LayerCommunicatorService>();
    if (m_story.thenShows) layers.Send(CustomGamePlayUIStateEvent{*m_story.thenShows, InvokeSource::None});
    layers.Send(GameplayStartupStepCompletedEvent{m_story.step});
}

template <GameplayStartupStep Step>
static void RegisterTutorial(Velmora::Windows::WindowsBuilder& windows, const Velmora::Windows::WindowId& id,
                             const std::string& address) {
    windows.RegisterPresenter<LevelTutorialPresenter<Step>, LevelTutorialView>().As(id).WithReference(
        "Level/Tutorials/" + address, Velmora::Windows::Looks::Both);
}

void RegisterTutorials(Velmora::Windows::WindowsBuilder& windows) {
    using namespace GameWindowsNames;
    RegisterTutorial<InGameStreakTutorial>(windows, InGameStreakTutorialPopup, "Streak");
    RegisterTutorial<WildJokerTutorial>(windows, WildJokerTutorialPopup, "Joker");
    RegisterTutorial<LockersTutorial>(windows, LockersTutorialPopup, "Lockers");
    RegisterTutorial<MagnetCardTutorial>(windows, MagnetCardTutorialPopup, "Magnet");
    RegisterTutorial<HammerCardTutorial>(windows, HammerCardTutorialPopup, "Hammer");
    RegisterTutorial<GoldenCardTutorial>(windows, GoldenCardTutorialPopup, "GoldenCard");
    RegisterTutorial<PuzzleCardTutorial>(windows, PuzzleCardTutorialPopup, "Puzzle");
    RegisterTutorial<MagnetPuzzleCardTutorial>(windows, MagnetCardPuzzleTutorialPopup, "MagnetPuzzle");
    RegisterTutorial<HammerLockerCardTutorial>(windows, HammerCardLockerTutorialPopup, "HammerLocker");
    RegisterTutorial<OrderedCategoryTutorial>(windows, OrderedCategoryTutorialPopup, "Ordered");
}

}
