#include "Game/Session/LevelStartService.h"

#include "Game/Services/Player/Lives/ILivesState.h"

namespace Game::Session {

Engine::Task<LevelStartCheckResult> LevelStartService::CanStartLevelAsync(std::string placement) {
    using enum LevelStartResult;
    if (m_levels.IsMaxLevelReached()) co_return {FailHasNoLevel};
    if (!m_levels.CanPlayWithoutInternetOrShowNoInternetPopup(placement)) co_return {InternetIssue};
    const auto info = co_await m_levels.GetActualLevelInfoOrShowDisconnectPopupAsync(placement);

    const auto* lives = ServiceUser::Services().Try<Game::Services::Lives::ILivesState>();
    const bool areCounted = lives && lives->IsEnable();
    const bool hasLife = !areCounted || lives->HasAtLeastOneLife();
    // The player has just failed this level, so it exists, and playing it again always needs a life.
    if (areCounted && placement == "level_failed") co_return {hasLife ? Success : FailNotEnoughLife};
    if (!info.level) co_return {FailHasNoLevel};
    // A level that was begun with a life can be finished without one.
    if (!hasLife && !info.isContinueGame) co_return {FailNotEnoughLife};
    co_return {Success, info.isContinueGame};
}

}
