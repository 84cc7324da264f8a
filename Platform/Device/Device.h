#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Platform {

enum class NetworkReachability : uint8_t { None, CarrierNetwork, LocalNetwork };

// Whether this machine is in a network, and in what kind. Nobody is asked over it.
NetworkReachability ReadNetwork();

// What the application runs on, and as what. Everything can be set, so that what only phones do can be run at a desk.
struct Device {
    std::string id;                    // nobody else has it and nobody can guess it
    std::string platform = "android";  // for those who treat platforms differently, this is one
    std::string language = "English";  // that of the system, by its English name; "Unknown" if the game has no name for it
    std::string operatingSystem = "Linux";
    std::string model = "PC";
    std::string applicationId = "com.velmoragames.quillbrook";
    std::string applicationVersion = "1.15.0";
    int32_t screenWidth = 1080;  // pixels
    int32_t screenHeight = 1920;
    int32_t memoryMegabytes = 0;
    float batteryLevel = -1;  // from 0 to 1; less without a battery
    // None: what the machine has right now. See ReadNetwork.
    std::optional<NetworkReachability> network = NetworkReachability::LocalNetwork;
    bool isVibrationSupported = true;
    bool isAlternativePaymentSupported = true;  // a shop beside the platform's own

    // Whether there is any network. That says nothing of who can be reached over it.
    bool IsOnline() const { return Network() != NetworkReachability::None; }
    NetworkReachability Network() const { return network ? *network : ReadNetwork(); }
};

// Where this machine keeps what belongs to the player.
std::filesystem::path DataFolder();

// This machine, with a network that comes and goes. Its id is made at the first start and kept in the folder of the player's
// data.
Device ThisDevice(const std::filesystem::path& dataFolder);

// The English name of the language of a locale such as "pt_BR.UTF-8".
std::string_view LanguageName(std::string_view locale);

}
