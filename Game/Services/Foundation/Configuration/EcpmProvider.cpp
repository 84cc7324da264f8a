#include "Game/Services/Foundation/Configuration/EcpmProvider.h"

#include <charconv>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Configuration {

static constexpr const char* Key = "ecmpProvider_interEcpm";
static constexpr std::string_view FacebookNetworkName = "Facebook";  // the revenue that this network reports is not usable

std::string TextOf(double number) {
    char digits[32];
    return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

EcpmProvider::EcpmProvider(Storage::PlayerPrefsStorage& storage, Velmora::Logging::ILogger& logger)
    : m_storage(storage), m_logger(logger) {
    const auto text = m_storage.Load<std::string>(Key);
    double kept = 0;
    std::from_chars(text.data(), text.data() + text.size(), kept);
    if (kept > 0) m_interEcpm = kept;
}

void EcpmProvider::HandleEcpmReceived(Velmora::Ads::AdElementType type, double ecpm, std::string_view networkName) {
    const bool counts = type == Velmora::Ads::AdElementType::Interstitial && ecpm > 0 &&
                        !Texts::EqualIgnoringCase(networkName, FacebookNetworkName);
    if (!counts) return;
    m_logger.Debug("ECPM received, value: {0}, network name: {1}, adElementType: {2}", ecpm, networkName, type);
    if (m_interEcpm > 0) return;
    m_interEcpm = ecpm;
    m_storage.Save(Key, TextOf(ecpm));
    InterEcpmReceived.Fire();
}

}
