#pragma once

#include "Modules/Http/AuthorizedRequest.h"
#include "Modules/Http/HttpService.h"
#include "Platform/Device/Device.h"

namespace Velmora::NetworkQuality {

enum class ConnectionQuality : int32_t { Ultra, High, Medium, Low, VeryLow, NotDetermined };
ENUM_NAMES(ConnectionQuality, Ultra, High, Medium, Low, VeryLow, NotDetermined)

struct NetworkHealthSettings {
    std::string configRoute = "/api/health/ping";
    // The longest response time for each quality, in milliseconds.
    int32_t ultraThreshold = 60;
    int32_t highThreshold = 120;
    int32_t mediumThreshold = 400;
    int32_t lowThreshold = 900;
    RECORD(NetworkHealthSettings);

    ConnectionQuality Evaluate(double milliseconds) const;
};

// Measures the quality of the connection to the backend by the response time of a small request.
class NetworkQualityService {
public:
    NetworkQualityService(Http::HttpService& http, const Http::AuthorizedRequestBuilder& builder,
                          NetworkHealthSettings settings, const Platform::Device& device, Logging::ILogger& logger)
        : m_http(http), m_builder(builder), m_settings(std::move(settings)), m_device(device), m_logger(logger) {}

    // Returns VeryLow if the request fails.
    Engine::Task<ConnectionQuality> GetConnectionQuality();

    // The recommended timeout for requests, in seconds.
    Engine::Task<int32_t> GetRecommendedTimeout();

private:
    Http::HttpService& m_http;
    const Http::AuthorizedRequestBuilder& m_builder;
    const NetworkHealthSettings m_settings;
    const Platform::Device& m_device;
    Logging::ILogger& m_logger;
    ConnectionQuality m_lastQuality = ConnectionQuality::NotDetermined;
};

}
