/*
 * Decides when to ask for a rating, and runs the Android review in two steps, where an error is
 * logged and ends the flow.
 */
#include "Game/Services/Player/RateUs/RateUsService.h"

#include "Game/Services/Foundation/Saves/Records/UserData.h"

namespace Game::Services::RateUs {

bool RateUsAvailabilityProvider::IsCustomPopupAvailable() {
    auto& data = m_userData.Data();
    const bool isTime = std::ranges::find(m_config.levelsShow, data.userProgress.currentLevel) != m_config.levelsShow.end();
    if (!m_internet.IsReachable()) {
        // Remembers a missed chance: if level 20 is listed and won offline, a call at level 21
        // with internet can still return true.
        if (isTime) {
            data.rateUsData.pendingToShowRateUs = true;
            m_userData.SavePlayerData();
        }
        return false;
    }
    // A pending request replaces only the level match, not the other two conditions.
    return m_config.enable && data.rateUsData.canShowRateUs && (data.rateUsData.pendingToShowRateUs || isTime);
}

Engine::Task<> AndroidRateUs::RequestReviewAsync() {
    auto request = co_await m_store.RequestReviewFlow();
    if (request.error != Platform::ReviewErrorCode::NoError) {
        m_logger.Error("ANDROID_REVIEW RequestReviewFlow completed with error: {0}", Engine::NameOf(request.error));
        co_return;
    }
    const auto error = co_await m_store.LaunchReviewFlow(std::move(request.information));
    if (error != Platform::ReviewErrorCode::NoError) {
        m_logger.Error("ANDROID_REVIEW LaunchReviewFlow completed with error: {0}", Engine::NameOf(error));
    }
}

}
