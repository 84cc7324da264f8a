#pragma once

#include <string>

#include "Modules/Windows/WindowView.h"

// Contracts of windows that are not specific to this game. The game derives its own contracts from them.
namespace Game::Services::Windows {

using Engine::Signal;
using Velmora::Windows::IContract;

enum class TransitionType : int32_t { Logo, Game };

struct IWinPopupView : IContract {
    Signal<> NextLevelPressed, HomePressed;
};
struct ITransitionWindowView : IContract {
    virtual void SetData(TransitionType type) = 0;
};
struct ISettingsPopupView : IContract {
    Signal<> ClosePressed, PrivacySettingsPressed;
    Signal<bool> VibrationStateChanged;
    virtual void SetData(const std::string& version, bool isVibrationEnabled) = 0;
};
struct IPrivacySettingsPopupView : IContract {
    Signal<> ClosePressed, AdsPreferencesPressed, DeleteMyDataPressed;
};
struct IPausePopupView : IContract {
    Signal<> ClosePressed, TryAgainPressed, HomePressed;
    Signal<bool> VibrationStateChanged;
    virtual void SetData(const std::string& version, bool isVibrationEnabled) = 0;
};
struct IMainWindowView : IContract {
    Signal<> PlayPressed, SettingsPressed;
    virtual void SetData(int32_t level) = 0;
};
struct ILosePopupView : IContract {
    Signal<> Activated, TryAgainPressed, HomePressed;
};
struct ILoseWithTryPopupView : IContract {
    Signal<> TryAgainPressed, ContinuePressed, HomePressed;
};
struct IGameLogoWindowView : IContract {};
struct IGameplayWindowView : IContract {
    Signal<> PausePressed;
};
struct IDeleteMyDataPopupView : IContract {
    Signal<> DeletePressed, NoPressed, ClosePressed;
};
struct IAdsPreferencesPopupView : IContract {
    Signal<> ClosePressed;
    virtual void SetData(bool areAdsEnabled, const std::string& instruction) = 0;
};

}
