#pragma once

#include <optional>

#include "Game/Services/Connections/Analytics/Senders/TutorialAnalytics.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Windows/WindowsBuilder.h"

// Small windows that explain what a level has that the player has not met yet.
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

// What differs from one to the next.
struct LevelTutorialStory {
    GameplayStartupStep step = GameplayStartupStep::None;
    // Where the save says that it has been seen, from the moment when it opens.
    bool& (*shown)(Services::Saves::UserData& save) = nullptr;
    // What analytics is told. Those with a screen of their own are popups for it, too.
    std::optional<TutorialPlacement> placement;
    const char* screenName = "";
    Velmora::Input::VibrationType onPress = Velmora::Input::VibrationType::Selection;
    // What the screen around the board goes on with.
    std::optional<CustomGamePlayState> thenShows;
    // The player has been told before that a streak is at stake.
    bool endsStreakQuestion = false;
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

// Each has a class of its own, because one may open while the one before it still closes.
template <GameplayStartupStep Step>
class LevelTutorialPresenter : public LevelTutorialPresenterBase {
public:
    explicit LevelTutorialPresenter(Engine::Container& services) : LevelTutorialPresenterBase(services, StoryOf(Step)) {}
};

void RegisterTutorials(Velmora::Windows::WindowsBuilder& windows);

}
