#include "Game/Session/LevelStartService.h"

#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Lives/ILivesState.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Session {

Engine::Task<LevelStartCheckResult> LevelStartService::CanStartLevelAsync(std::string placement) {
    using enum LevelStartResult;
    if (m_levels.IsMaxLevelReached()) co_return {FailHasNoLevel};
    if (!m_levels.CanPlayWithoutInternetOrShowNoInternetPopup(placement)) co_return {InternetIssue};
    const auto info = co_await m_levels.GetActualLevelInfoOrShowDisconnectPopupAsync(placement);

    const auto* lives = ServiceUser::Services().Try<Game::Services::Lives::ILivesState>();
    const bool areCounted = lives && lives->IsEnable();
    const bool hasLife = !areCounted || lives->HasAtLeastOneLife();
    // The player has just failed this level, so it exists. Playing it again always needs a life.
    if (areCounted && placement == "level_failed") co_return {hasLife ? Success : FailNotEnoughLife};
    if (!info.level) co_return {FailHasNoLevel};
    // A level that was begun with a life can be finished without one.
    if (!hasLife && !info.isContinueGame) co_return {FailNotEnoughLife};
    co_return {Success, info.isContinueGame};
}

Engine::Task<LevelStartCheckResult> LevelStartService::CanStartLevelOrGetLifeAsync(std::string placement) {
    using namespace Game::Services::Windows;
    while (true) {
        const auto check = co_await CanStartLevelAsync(placement);
        if (check.result != LevelStartResult::FailNotEnoughLife) co_return check;
        Engine::TaskSource<bool> wantsToPlay;
        co_await Get<Velmora::Windows::StateWindows>().ShowAsync(
            Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::NeedMoreLivesPopup),
            NeedMoreLivesPopupPayload{.allowMultiplePurchase = true, .wantsToPlay = wantsToPlay});
        if (!co_await wantsToPlay.Wait()) co_return check;
    }
}

}
