#pragma once

#include <functional>

#include "Game/Core/Levels/Level.h"
#include "Game/Services/Interface/Ui/SmallViews.h"
#include "Game/Services/Interface/Ui/Themes.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::MainScreen {

class MainWindowView : public AnimatedWindowView {
public:
    Signal<> PlayPressed, SettingsPressed;

    MainWindowView() {
        windowType = Velmora::Windows::WindowType::Fullscreen;
        ignoreBackButton = true;
    }
    void PreInitialize() override;

    // The two columns of buttons for events and offers. Each object has a WidgetColumnView.
    Object& LeftWidgets() { return *m_left; }
    Object& RightWidgets() { return *m_right; }
    // The parent of the cascade event's bar. SetWidgetsTopOffset shows or hides it, and moves the columns below it.
    Object& CascadeEventsBar() { return *m_cascadeBar; }
    void SetWidgetsTopOffset(bool hasBar);
    bool HasCascadeEventsBar() const { return m_hasCascadeBar; }

    Object& RewardsRoot() { return *m_rewards; }
    Object& TokensRoot() { return *m_tokens; }
    Engine::Vector2 GetTargetWorld(MainFlowRewardTargetId target) const;

    void ShowTown(const std::function<bool(const std::string& regionId, const std::string& objectId)>& isBuilt);

    // The parent of the old town's quest button, above "Play". ShowWorld(false) hides the background, so that the scene
    // of the old town is visible.
    Object& QuestsButton() { return *m_quests; }
    void ShowWorld(bool isShown) { m_world->SetActive(isShown); }

    // While the input is blocked, the player can still press "Play", but PlayPressed doesn't fire.
    void SetInputBlocked(bool isBlocked);
    Button& PlayButton() { return *m_play; }

    // Shows the "Play" button of the next level, or "Coming soon" if there is no next level.
    void SetDataAndUpdateView(int32_t levelNumber, bool isContinueGame, bool isComingSoon);
    void SetupTheme(Core::Levels::LevelDifficulty difficulty) { m_theme->ApplyTheme(difficulty); }
    void InitializeRewardMultiplier(bool isVisible, float multiplier);

    void ShowUI() { m_ui->Play("start"); }
    void HideUI() { m_ui->Play("end"); }

private:
    Control<Animator> m_ui{this, ""};
    Control<Button> m_play{this, "Play", PlayPressed, Blocked::DuringShow};
    Control<Services::Ui::ThemeDifficultyComponentsOrchestrator> m_theme{this, "Play"};
    Control<Services::Ui::RewardCoinsMultiplierComponent> m_multiplier{this, "Multiplier"};
    Control<Label> m_level{this, "Level"};
    Control<Object> m_comingSoon{this, "ComingSoon"};
    Control<Object> m_loading{this, "Loading"};
    Control<Button> m_settings{this, "Settings", SettingsPressed, Blocked::DuringShow};
    Control<Engine::Area> m_widgets{this, "Widgets"};
    Control<Object> m_left{this, "Left"};
    Control<Object> m_right{this, "Right"};
    Control<Object> m_cascadeBar{this, "CascadeBar"};
    Control<Engine::CanvasGroup> m_blocker{this, "InputBlocker"};
    Control<Object> m_world{this, "World"};
    Control<Object> m_town{this, "Town"};
    Control<Object> m_quests{this, "Quests"};
    Control<Object> m_rewards{this, "Rewards"};
    Control<Object> m_tokens{this, "Tokens"};
    Control<Object> m_coinsCounter{this, "CoinsCounter"};
    Control<Object> m_bottomBar{this, "BottomBar"};
    bool m_hasCascadeBar = false;
};

}
