#include "Modules/Privacy/ConsentService.h"

namespace Velmora::Privacy {

RECORD_MEMBERS(ConsentSettings, "Velmora.Privacy.ConsentSettings", useTimeoutLogic, timeoutSeconds)

Engine::Task<ConsentStatus> ConsentService::TryShow(bool isUserUnderAgeOfConsent, Engine::CancellationToken token) {
    const auto isUnderWay = [this] { return m_status == ConsentStatus::Pending || m_status == ConsentStatus::Updated; };
    if (isUnderWay()) co_return m_status;
    m_status = ConsentStatus::Pending;
    const double latest = m_frame.Time(Engine::TimeKind::Real) + m_settings.timeoutSeconds;
    m_sdk.Update({isUserUnderAgeOfConsent}, [this](const auto& error) { OnInformation(error); });
    try {
        co_await m_frame.Until(
            [&] {
                const bool isLate = m_settings.useTimeoutLogic && m_frame.Time(Engine::TimeKind::Real) >= latest;
                if (isLate && m_status == ConsentStatus::Pending) m_status = ConsentStatus::Canceled;
                return !isUnderWay();
            },
            std::move(token));
    } catch (const Engine::Cancelled&) {
        m_status = ConsentStatus::Canceled;
        throw;
    }
    co_return m_status;
}

// If `TryShow` has timed out or was cancelled, the game has continued, so the consent form must not appear any more.
void ConsentService::OnInformation(const std::optional<std::string>& error) {
    if (m_status != ConsentStatus::Pending) return;
    if (error) return Finish(error);
    m_status = ConsentStatus::Updated;
    m_sdk.LoadAndShowConsentFormIfRequired([this](const auto& failure) { Finish(failure); });
}

void ConsentService::Finish(const std::optional<std::string>& error) {
    if (error) m_logger.Error("[ConsentService] {0}", *error);
    m_status = error ? ConsentStatus::Error : ConsentStatus::Success;
}

}
