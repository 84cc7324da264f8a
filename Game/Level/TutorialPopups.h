#pragma once

#include <optional>

#include "Game/Services/Connections/Analytics/Senders/TutorialAnalytics.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Level {

using Services::Analytics::TutorialPlacement;
using Services::LayerCommunication::CustomGamePlayState;
using Services::LayerCommunication::GameplayStartupStep;

struct ILevelTutorialView : IContract {
    Signal<> ContinueClicked;
};

class LevelTutorialView : public GameAnimatedWindowView, public ILevelTutorialView {
    Control<Button> m_continue{this, "Continue", ContinueClicked, Blocked::DuringShow};
};

// The data in which the tutorials differ.
struct LevelTutorialStory {
    GameplayStartupStep step = GameplayStartupStep::None;
    // The flag in the save that marks the tutorial as seen. It is set when the popup opens. Null for the streak and the
    // joker, whose flags are set later.
    bool& (*shown)(Services::Saves::UserData& save) = nullptr;
    // For analytics. If `screenName` is set, the device also vibrates when the popup opens.
    std::optional<TutorialPlacement> placement;
    const char* screenName = "";
    // `Selection` stands for no vibration.
    Velmora::Input::VibrationType onPress = Velmora::Input::VibrationType::Selection;
    std::optional<CustomGamePlayState> thenShows;
    // If true, the button calls SetUserAcceptedLoseStreak(false), so that the player keeps the win streak.
    // LevelTutorials calls the same function with `true` before the joker tutorial opens: a player who quits the game
    // during this tutorial loses the streak.
    bool keepsWinStreak = false;
};

class LevelTutorialPresenterBase : public Presenter<ILevelTutorialView> {
protected:
    LevelTutorialPresenterBase(Engine::Container& services, const LevelTutorialStory& story)
        : Presenter(services), m_story(story) {}

private:
    static constexpr int32_t StepNumber = 1;

    void Initialize() override;
    Task<> OnContinueClicked();
    bool IsStreak() const { return m_story.step == GameplayStartupStep::InGameStreakTutorial; }

    const LevelTutorialStory& m_story;
    Services::Saves::UserDataService& m_userData = Get();
    Velmora::Input::IVibrationService& m_vibration = Get();
};

const LevelTutorialStory& StoryOf(GameplayStartupStep step);

// Each tutorial has a presenter class of its own, because only one presenter of each class can exist at a time.
template <GameplayStartupStep Step>
class LevelTutorialPresenter : public LevelTutorialPresenterBase {
public:
    explicit LevelTutorialPresenter(Engine::Container& services) : LevelTutorialPresenterBase(services, StoryOf(Step)) {}
};

void RegisterTutorials(Velmora::Windows::WindowsBuilder& windows);

}
