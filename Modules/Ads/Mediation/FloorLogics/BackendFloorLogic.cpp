#include "Modules/Ads/Mediation/FloorLogics/BackendFloorLogic.h"

#include <algorithm>
#include <charconv>

#include "Modules/Ads/AdsElementsCompareConfig.h"
#include "Modules/Ads/AdsStatesService.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

BackendFloorLogic::BackendFloorLogic(const FullscreenAdContext& context)
    : FloorLogic(context), m_config(context.config.dynamic.Of(context.type)),
      m_exponentialErrorRetry(Get<Engine::Frame>(), Floor::DynamicExponentialRetry()),
      m_noFillRetry(Get<Engine::Frame>(), m_config.exponentialDelays.empty()
                                              ? Floor::DynamicExponentialRetry()
                                              : Floor::DynamicListRetry(m_config.exponentialDelays)),
      m_work(Get<Engine::Frame>().Errors()) {}

static const char* ImpressionNumberKey(AdElementType type) {
    return type == AdElementType::Rewarded ? "Applovin_Dynamic_Rewarded_ImpressionNumber"
                                           : "Applovin_Dynamic_ImpressionNumber";
}

void BackendFloorLogic::Init() {
    m_impressionNumber = m_preferences.GetInt(ImpressionNumberKey(m_type));
    FloorLogic::Init();
}

bool BackendFloorLogic::IsSupportNetwork(const std::string& network) const {
    return !IsExcludedNetwork(network, m_config.excludedNetworks);
}

Engine::Task<std::optional<Floor::DynamicFloorRequest>> BackendFloorLogic::PrepareRequest(double revenue,
                                                                                          std::string networkName,
                                                                                          std::string adUnitId) {
    Floor::DynamicFloorRequest request;
    request.revenue = GeneralTextOf(revenue);
    request.adSource = std::move(networkName);
    request.advertisementType = AdvertisementType();
    request.requestType = m_requestData.updated ? "on_loading_success" : "initial";
    request.adUnitId = std::move(adUnitId);
    if (m_impressionTry >= m_config.impTryThreshold && !co_await m_noFillRetry.TryStartRetry()) co_return std::nullopt;
    request.impressionNumber = m_impressionNumber;
    request.impressionTry = m_impressionTry;
    co_return request;
}

std::string GeneralTextOf(double number) {
    char digits[400];
    const auto write = [&](std::chars_format format) {
        return std::string(digits, std::to_chars(digits, std::end(digits), number, format).ptr);
    };
    std::string text = write(std::chars_format::scientific);
    const size_t e = text.find('e');
    const int exponent = e == std::string::npos ? 0 : std::stoi(text.substr(e + 1));
    if (exponent >= -4 && exponent < 15) return write(std::chars_format::fixed);
    text[e] = 'E';
    return text;
}

void BackendFloorLogic::OnAdLoadedEvent(const std::string&, const MaxAdInfo&) {
    m_exponentialErrorRetry.ResetRetryCount();
    m_noFillRetry.ResetRetryCount();
    m_impressionTry = 1;
}

static bool IsNoFill(const Platform::MaxErrorInfo& error) {
    if (error.code != Platform::MaxErrorInfo::AdLoadFailed) return error.code == Platform::MaxErrorInfo::NoFill;
    std::string why = error.adLoadFailureInfo;
    std::ranges::transform(why, why.begin(), [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
    return why.find("code: 204") != std::string::npos && why.find("no fill") != std::string::npos;
}

void BackendFloorLogic::OnAdLoadFailedEvent(const MaxErrorInfo& error) {
    Get<AdsStatesService>().SetState(m_type, AdsStates::LoadedFailed);
    if (IsNoFill(error)) {
        OnNoFill();
    } else {
        m_work.Run(RetryLogic());
    }
}

Engine::Task<> BackendFloorLogic::RetryLogic() {
    if (co_await m_exponentialErrorRetry.TryStartRetry()) Load();
}

void BackendFloorLogic::OnAdDisplayedEvent(const std::string&, const MaxAdInfo&) {
    m_preferences.SetInt(ImpressionNumberKey(m_type), ++m_impressionNumber);
    m_preferences.Save();
}

}
