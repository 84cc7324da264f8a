#include "Game/Session/LevelFailedPopupService.h"

#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Boosters/StarterBoosterService.h"
#include "Game/Services/Player/Lives/ILivesService.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Session {

using namespace Services::Windows;
using Velmora::Windows::IWindowsVariantResolver;
using Velmora::Windows::StateWindows;

Engine::Task<> LevelFailedPopupService::ShowAsync(bool isPaidRestoreStock) {
    auto& windows = Get<StateWindows>();
    auto& variants = Get<IWindowsVariantResolver>();
    auto& input = Get<Velmora::Input::BlockableInput>();
    if (ShouldShowStarterBoosterFailPopup()) {
        co_await input.BlockWhileAppearing(
            windows.ShowAsync(variants.Resolve(GameWindowsNames::StarterBoosterSelectionPopupFailLevel),
                              StarterBoosterSelectionPopupFailLevelPayload{isPaidRestoreStock}));
    } else {
        co_await input.BlockWhileAppearing(windows.ShowAsync(variants.Resolve(GameWindowsNames::LevelFailedPopup),
                                                             LevelFailedPopupPayload{isPaidRestoreStock}));
    }
}

bool LevelFailedPopupService::ShouldShowStarterBoosterFailPopup() const {
    const int32_t level = Get<Services::Saves::UserDataService>().LevelNumber();
    return Get<Services::Boosters::StarterBoosterService>().IsAnyBoosterAvailable(level);
}

StarterBoosterFailPopupService::StarterBoosterFailPopupService(Engine::Container& services)
    : ServiceUser(services), m_showing(Services()) {}

bool StarterBoosterFailPopupService::TryShowAsync(std::string interstitialPlacement) {
    auto& failed = Get<LevelFailedPopupService>();
    const auto* lives = Services().Try<Game::Services::Lives::ILivesService>();
    if (lives && lives->IsEnable() && !lives->HasInfinityLives()) {
        m_showing.Run(failed.ShowAsync(false));
        return true;
    }
    if (!failed.ShouldShowStarterBoosterFailPopup()) return false;
    m_showing.Run(Get<Velmora::Input::BlockableInput>().BlockWhileAppearing(Get<StateWindows>().ShowAsync(
        Get<IWindowsVariantResolver>().Resolve(GameWindowsNames::StarterBoosterSelectionPopup),
        StarterBoosterSelectionPopupPayload{.source = StarterBoosterSelectionPopupSource::Fail,
                                            .difficulty = Get<Game::Services::Levels::ILevelProvider>().LevelDifficulty(),
                                            .interstitialPlacement = std::move(interstitialPlacement)})));
    return true;
}

}
