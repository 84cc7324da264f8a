#pragma once

#include <compare>
#include <optional>

#include "Modules/Logging/ILogger.h"
#include "Platform/Device/Device.h"

namespace Game::Services::Device {

struct ClientVersion {
    int32_t major = 0;
    int32_t minor = 0;
    int32_t build = 0;
    auto operator<=>(const ClientVersion&) const = default;
};

class ClientVersionProvider {
public:
    ClientVersionProvider(const Platform::Device& device, Velmora::Logging::ILogger& logger)
        : m_device(device), m_logger(logger) {}

    const std::string& RawClientVersion() const { return m_device.applicationVersion; }
    std::optional<ClientVersion> TryGetClientVersion() const { return TryParseVersion(RawClientVersion()); }

    // Parses a version such as "2.15" or "2.15.3-beta".
    std::optional<ClientVersion> TryParseVersion(std::string_view raw) const;

private:
    const Platform::Device& m_device;
    Velmora::Logging::ILogger& m_logger;
};

}
