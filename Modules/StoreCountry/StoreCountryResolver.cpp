#include "Modules/StoreCountry/StoreCountryResolver.h"

#include <algorithm>

namespace Velmora::StoreCountry {

using Engine::Task;
using Platform::StoreCountryAnswer;

static constexpr const char* Tag = "[StoreCountryResolver]";

static std::string CleanCode(const std::string& code) {
    std::string clean;
    for (const char letter : code) {
        if (letter >= 'a' && letter <= 'z') {
            clean += static_cast<char>(letter - 'a' + 'A');
        } else if (letter > ' ') {
            clean += letter;
        }
    }
    return clean;
}

static void Log(Logging::ILogger& logger, std::string_view event, const CountryInfo& info) {
    logger.Information("{0}: {1} country info. Source: {2}, Status: {3}, Country: {4}", Tag, event, info.source, info.status,
                       info.country);
}

StoreCountryResolver::StoreCountryResolver(Platform::StoreCountryBridge& bridge, Engine::Frame& frame,
                                           Logging::ILogger& logger)
    : m_bridge(bridge), m_frame(frame), m_logger(logger), m_request(frame.Errors()) {}

Task<CountryInfo> StoreCountryResolver::ResolveAsync(Engine::CancellationToken token) {
    if (m_known.status != CountrySourceStatus::None) {
        Log(m_logger, "Return cached", m_known);
        co_return m_known;
    }
    try {
        CountryInfo info = co_await m_request.StartOrJoin({}, [this] { return Request(); }, std::move(token));
        Log(m_logger, "Resolved", info);
        co_return info;
    } catch (const Engine::Cancelled&) {
        co_return CountryInfo{.source = CountrySource::Store, .status = CountrySourceStatus::Cancelled};
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0}: Resolve failed with exception", Tag);
        co_return CountryInfo{.source = CountrySource::Store, .status = CountrySourceStatus::Failed};
    }
}

Task<CountryInfo> StoreCountryResolver::Request() {
    Engine::TaskSource<StoreCountryAnswer> answered;
    m_bridge.GetStoreCountryCode([&frame = m_frame, answered](const StoreCountryAnswer& answer) {
        frame.Post([answered, answer]() mutable { answered.SetValue(answer); });
    });
    const StoreCountryAnswer answer = co_await answered.Wait();
    if (!answer.hasStore) {
        m_known = {.status = CountrySourceStatus::NotApplicable};
        co_return m_known;
    }
    const std::string country = CleanCode(answer.countryCode);
    if (answer.nativeStatus != 0 || country.empty()) {
        m_logger.Warning("{0}: native Android store country request {1}. BillingResponseCode: {2}, Message: {3}", Tag,
                         answer.nativeStatus != 0 ? "failed" : "succeeded, but country code is empty",
                         answer.billingResponseCode, answer.debugMessage);
        co_return CountryInfo{.source = CountrySource::Store, .status = CountrySourceStatus::Failed};
    }
    m_logger.Information("{0}: country code is {1}. BillingResponseCode: {2}, Message: {3}", Tag, country,
                         answer.billingResponseCode, answer.debugMessage);
    m_known = {country, CountrySource::Store, CountrySourceStatus::Success};
    co_return m_known;
}

}
