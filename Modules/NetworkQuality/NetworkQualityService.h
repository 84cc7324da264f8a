#pragma once

#include "Modules/Http/AuthorizedRequest.h"
#include "Modules/Http/HttpService.h"
#include "Platform/Device/Device.h"

namespace Velmora::NetworkQuality {

enum class ConnectionQuality : int32_t { Ultra, High, Medium, Low, VeryLow, NotDetermined };
ENUM_NAMES(ConnectionQuality, Ultra, High, Medium, Low, VeryLow, NotDetermined)

struct NetworkHealthSettings {
    std::string configRoute = "/api/health/ping";
    // The longest answer of each quality, in milliseconds.
    int32_t ultraThreshold = 60;
    int32_t highThreshold = 120;
    int32_t mediumThreshold = 400;
    int32_t lowThreshold = 900;
    RECORD(NetworkHealthSettings);

    ConnectionQuality Evaluate(double milliseconds) const;
};

// Finds out how good the way to the backend is by asking it something small.
class NetworkQualityService {
public:
    NetworkQualityService(Http::HttpService& http, const Http::AuthorizedRequestBuilder& builder,
                          NetworkHealthSettings settings, const Platform::Device& device, Logging::ILogger& logger)
        : m_http(http), m_builder(builder), m_settings(std::move(settings)), m_device(device), m_logger(logger) {}

    // Sends one request. Whatever goes wrong is a very low quality.
    Engine::Task<ConnectionQuality> GetConnectionQuality();

    // How many seconds a request should be given. Without a network the last measurement holds.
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
