#pragma once

#include "Engine/Events/Signal.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Modules/Ads/AdElementType.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Configuration {

// What a thousand showings of the first advertisement were worth that came to this player unasked. The backend chooses the
// configuration by it, so it is kept for good.
class EcpmProvider {
public:
    EcpmProvider(Storage::PlayerPrefsStorage& storage, Velmora::Logging::ILogger& logger);

    // 0 as long as it is not known.
    double InterEcpm() const { return m_interEcpm; }

    // It has become known.
    Engine::Signal<> InterEcpmReceived;

    void HandleEcpmReceived(Velmora::Ads::AdElementType type, double ecpm, std::string_view networkName);

private:
    Storage::PlayerPrefsStorage& m_storage;
    Velmora::Logging::ILogger& m_logger;
    double m_interEcpm = 0;
};

// A number as files and servers get it, wherever the player lives.
std::string TextOf(double number);

}
