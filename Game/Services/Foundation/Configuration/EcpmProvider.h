#pragma once

#include "Engine/Events/Signal.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Modules/Ads/AdElementType.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Configuration {

// The revenue per thousand impressions (eCPM) of the player's first interstitial ad with a usable revenue. The backend
// uses it to choose the configuration, so it is saved and never changes.
class EcpmProvider {
public:
    EcpmProvider(Storage::PlayerPrefsStorage& storage, Velmora::Logging::ILogger& logger);

    // 0 while unknown.
    double InterEcpm() const { return m_interEcpm; }

    // Fires once, when the eCPM becomes known.
    Engine::Signal<> InterEcpmReceived;

    void HandleEcpmReceived(Velmora::Ads::AdElementType type, double ecpm, std::string_view networkName);

private:
    Storage::PlayerPrefsStorage& m_storage;
    Velmora::Logging::ILogger& m_logger;
    double m_interEcpm = 0;
};

// The number as text for files and servers, independent of the player's locale.
std::string TextOf(double number);

}
