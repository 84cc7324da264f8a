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
        m_logger.Error("{0} {1}", Tag, m_device.IsOnline() ? "Connection attempt failed" : "There is no connection!");
        co_return ConnectionQuality::VeryLow;
    }
    m_logger.Debug("{0} Connection response time: {1}", Tag, response.seconds);
    co_return m_settings.Evaluate(response.seconds * 1000);
}

Engine::Task<int32_t> NetworkQualityService::GetRecommendedTimeout() {
    static constexpr int32_t Seconds[] = {5, 7, 10, 15, 20};
    if (m_device.IsOnline() || m_lastQuality == ConnectionQuality::NotDetermined)
        m_lastQuality = co_await GetConnectionQuality();
    co_return Seconds[static_cast<size_t>(m_lastQuality)];
}

}
