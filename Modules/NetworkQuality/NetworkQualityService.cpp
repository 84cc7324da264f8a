#include "Modules/NetworkQuality/NetworkQualityService.h"

namespace Velmora::NetworkQuality {

static constexpr const char* Tag = "[NetworkQualityService]";

RECORD_MEMBERS(NetworkHealthSettings, "Velmora.NetworkQuality.NetworkHealthSettings", configRoute, ultraThreshold,
               highThreshold, mediumThreshold, lowThreshold)

ConnectionQuality NetworkHealthSettings::Evaluate(double milliseconds) const {
    if (milliseconds <= ultraThreshold) return ConnectionQuality::Ultra;
    if (milliseconds <= highThreshold) return ConnectionQuality::High;
    if (milliseconds <= mediumThreshold) return ConnectionQuality::Medium;
    if (milliseconds <= lowThreshold) return ConnectionQuality::Low;
    return ConnectionQuality::VeryLow;
}

Engine::Task<ConnectionQuality> NetworkQualityService::GetConnectionQuality() {
    const auto response = co_await m_http.Request(m_builder.Build({.route = m_settings.configRoute,
                                                                   .requestMethod = Http::RequestMethod::Get,
                                                                   .retryService = Http::RetryAfter({2000})}));
    if (!response.IsSuccess()) {
        if (response.errorType == Http::ErrorType::WebRequestError && !m_device.IsOnline()) {
            m_logger.Error("{0} There is no connection!", Tag);
        } else {
            m_logger.Error("{0} Connection attempt failed with error {1}\n Exception message:\n {2}", Tag,
                           response.errorType, response.errorMessage);
        }
        co_return ConnectionQuality::VeryLow;
    }
    const double milliseconds = response.seconds * 1000;
    const ConnectionQuality quality = m_settings.Evaluate(milliseconds);
    m_logger.Debug("{0} Connection response time: {1}", Tag, milliseconds);
    m_logger.Debug("{0} Connection response quality: {1}", Tag, quality);
    co_return quality;
}

Engine::Task<int32_t> NetworkQualityService::GetRecommendedTimeout() {
    static constexpr int32_t Seconds[] = {5, 7, 10, 15, 20};
    if (m_device.IsOnline() || m_lastQuality == ConnectionQuality::NotDetermined)
        m_lastQuality = co_await GetConnectionQuality();
    co_return Seconds[static_cast<size_t>(m_lastQuality)];
}

}
