#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Platform {

enum class NetworkReachability : uint8_t { None, CarrierNetwork, LocalNetwork };

// The kind of network that this machine is connected to. Only checks the network interfaces and sends nothing.
NetworkReachability ReadNetwork();

// The device and the application that runs on it. Everything can be set, so that features for phones can be tested on a
// desktop.
struct Device {
    std::string id;                    // random and unique
    std::string platform = "android";  // some features behave differently on each platform
    std::string language = "English";  // of the system, by its English name, or "Unknown"
    std::string operatingSystem = "Linux";
    std::string model = "PC";
    std::string applicationId = "com.velmoragames.quillbrook";
    std::string applicationVersion = "1.15.0";
    int32_t screenWidth = 1080;  // pixels
    int32_t screenHeight = 1920;
    int32_t memoryMegabytes = 0;
    float batteryLevel = -1;  // from 0 to 1; negative without a battery
    // Without a value, the function `Network` checks the machine's network at each call.
    std::optional<NetworkReachability> network = NetworkReachability::LocalNetwork;
    bool isVibrationSupported = true;
    bool isAlternativePaymentSupported = true;  // payment outside the platform's store

    // Whether the device is connected to any network. Servers may still be unreachable.
    bool IsOnline() const { return Network() != NetworkReachability::None; }
    NetworkReachability Network() const { return network ? *network : ReadNetwork(); }
};

// The folder for the player's data on this machine. Creates it if it does not exist.
std::filesystem::path DataFolder();

// Describes this machine. `network` is empty, so that `Network` is always up to date. The device's id is created at the
// first start and saved in `dataFolder`.
Device ThisDevice(const std::filesystem::path& dataFolder);

// The English name of a locale's language, such as "Portuguese" for "pt_BR.UTF-8", or "Unknown".
std::string_view LanguageName(std::string_view locale);

}
