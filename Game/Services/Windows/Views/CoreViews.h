#pragma once

#include "Engine/Movement/Clips/Animator.h"
#include "Game/Services/Windows/Contracts/CoreWindows.h"

// The plain views of the windows that every game has. A window of ours that shows more has a view of its own.
namespace Game::Services::Windows::Views {

using Engine::Button;
using Engine::Label;
using Engine::Object;
using Engine::Task;
using Engine::Toggle;
using Velmora::Windows::AnimatedWindowView;
using Velmora::Windows::Blocked;
using Velmora::Windows::Control;
using Velmora::Windows::WindowView;

class WinPopupView : public AnimatedWindowView, public IWinPopupView {
    Control<Button> m_nextLevel{this, "NextLevel", NextLevelPressed};
    Control<Button> m_home{this, "Home", HomePressed};
};

// Covers the change from one part of the game to another. Its template has an object for each type, "Logo" and "Game", with
// the clips "in" and "out".
class TransitionWindowView : public WindowView, public ITransitionWindowView {
public:
    Task<> ShowAsync() override {
        co_await WindowView::ShowAsync();
        Picked().SetActive(true);
        if (auto* animator = Picked().Get<Engine::Animator>()) co_await animator->PlayToEnd("in");
    }
    Task<> CloseAsync() override {
        if (auto* animator = Picked().Get<Engine::Animator>()) co_await animator->PlayToEnd("out");
    }

private:
    void SetData(TransitionType type) override { m_type = type; }
    Object& Picked() { return m_type == TransitionType::Game ? *m_game : *m_logo; }

    Control<Object> m_logo{this, "Logo"};
    Control<Object> m_game{this, "Game"};
    TransitionType m_type = TransitionType::Logo;
};

class SettingsPopupView : public AnimatedWindowView, public ISettingsPopupView {
    void SetData(const std::string& version, bool isVibrationEnabled) override {
        m_version->SetText("ver " + version);
        m_vibration->SetAtOnce(isVibrationEnabled);
    }
    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_privacySettings{this, "PrivacySettings", PrivacySettingsPressed};
    Control<Toggle> m_vibration{this, "Vibration/Toggle", VibrationStateChanged};
    Control<Label> m_version{this, "Version"};
};

class PrivacySettingsPopupView : public AnimatedWindowView, public IPrivacySettingsPopupView {
    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_adsPreferences{this, "AdsPreferences", AdsPreferencesPressed};
    Control<Button> m_deleteMyData{this, "DeleteMyData", DeleteMyDataPressed};
};

class PausePopupView : public AnimatedWindowView, public IPausePopupView {
    void SetData(const std::string& version, bool isVibrationEnabled) override {
        m_version->SetText("ver " + version);
        m_vibration->SetAtOnce(isVibrationEnabled);
    }
    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_tryAgain{this, "TryAgain", TryAgainPressed};
    Control<Button> m_home{this, "Home", HomePressed};
    Control<Toggle> m_vibration{this, "Vibration/Toggle", VibrationStateChanged};
    Control<Label> m_version{this, "Version"};
};

class MainWindowView : public WindowView, public IMainWindowView {
    void SetData(int32_t level) override { m_level->Say("MainWindow/PlayLevel", {std::to_string(level)}); }
    Control<Button> m_play{this, "Play", PlayPressed, Blocked::DuringShow};
    Control<Button> m_settings{this, "Settings", SettingsPressed, Blocked::DuringShow};
    Control<Label> m_level{this, "Level"};
};

class LosePopupView : public AnimatedWindowView, public ILosePopupView {
public:
    void Activate() override {
        AnimatedWindowView::Activate();
        Activated.Fire();
    }

private:
    Control<Button> m_tryAgain{this, "TryAgain", TryAgainPressed};
    Control<Button> m_home{this, "Home", HomePressed};
};

class LoseWithTryPopupView : public AnimatedWindowView, public ILoseWithTryPopupView {
    Control<Button> m_tryAgain{this, "TryAgain", TryAgainPressed};
    Control<Button> m_continue{this, "Continue", ContinuePressed};
    Control<Button> m_home{this, "Home", HomePressed};
};

class GameLogoWindowView : public WindowView, public IGameLogoWindowView {};

class GameplayWindowView : public WindowView, public IGameplayWindowView {
    Control<Button> m_pause{this, "Pause", PausePressed, Blocked::DuringShow};
};

class DeleteMyDataPopupView : public AnimatedWindowView, public IDeleteMyDataPopupView {
    Control<Button> m_delete{this, "Delete", DeletePressed};
    Control<Button> m_no{this, "No", NoPressed};
    Control<Button> m_close{this, "Close", ClosePressed};
};

class AdsPreferencesPopupView : public AnimatedWindowView, public IAdsPreferencesPopupView {
    void SetData(bool areAdsEnabled, const std::string& instruction) override {
        m_disabled->SetActive(!areAdsEnabled);
        m_enabled->SetActive(areAdsEnabled);
        m_instruction->SetText(instruction);
    }
    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Object> m_enabled{this, "Enabled"};
    Control<Object> m_disabled{this, "Disabled"};
    Control<Label> m_instruction{this, "Instruction"};
};

}
