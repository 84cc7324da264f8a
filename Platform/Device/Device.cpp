#include "Platform/Device/Device.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>

#include "Engine/Crypto/Hash.h"
#include "Engine/Files/Files.h"

namespace Platform {

namespace {

struct Language {
    std::string_view locale;
    std::string_view name;
};

// The first match is used. So a locale with a country, such as "zh_CN", must come before its language alone.
constexpr Language Languages[] = {
    {"zh_CN", "ChineseSimplified"},
    {"zh_SG", "ChineseSimplified"},
    {"zh_TW", "ChineseTraditional"},
    {"zh_HK", "ChineseTraditional"},
    {"zh", "Chinese"},
    {"af", "Afrikaans"},
    {"ar", "Arabic"},
    {"eu", "Basque"},
    {"be", "Belarusian"},
    {"bg", "Bulgarian"},
    {"ca", "Catalan"},
    {"cs", "Czech"},
    {"da", "Danish"},
    {"nl", "Dutch"},
    {"en", "English"},
    {"et", "Estonian"},
    {"fo", "Faroese"},
    {"fi", "Finnish"},
    {"fr", "French"},
    {"de", "German"},
    {"el", "Greek"},
    {"he", "Hebrew"},
    {"hi", "Hindi"},
    {"hu", "Hungarian"},
    {"is", "Icelandic"},
    {"id", "Indonesian"},
    {"it", "Italian"},
    {"ja", "Japanese"},
    {"ko", "Korean"},
    {"lv", "Latvian"},
    {"lt", "Lithuanian"},
    {"nb", "Norwegian"},
    {"nn", "Norwegian"},
    {"no", "Norwegian"},
    {"pl", "Polish"},
    {"pt", "Portuguese"},
    {"ro", "Romanian"},
    {"ru", "Russian"},
    {"sr", "SerboCroatian"},
    {"hr", "SerboCroatian"},
    {"bs", "SerboCroatian"},
    {"sk", "Slovak"},
    {"sl", "Slovenian"},
    {"es", "Spanish"},
    {"sv", "Swedish"},
    {"th", "Thai"},
    {"tr", "Turkish"},
    {"uk", "Ukrainian"},
    {"vi", "Vietnamese"},
};

std::string SystemLocale() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (value && *value) return value;
    }
    return "en";
}

std::string KeptId(const std::filesystem::path& file) {
    static constexpr size_t Length = 32;
    std::string id = Engine::Crypto::RandomHex(Length / 2);
    try {
        if (auto kept = Engine::Files::Read(file); kept && kept->size() == Length) return *kept;
        Engine::Files::Write(file, id);
    } catch (const std::filesystem::filesystem_error&) {
        // The id could not be read or saved. The game uses the new id until it ends.
    }
    return id;
}

}

std::string_view LanguageName(std::string_view locale) {
    const auto found = std::ranges::find_if(Languages, [&](const Language& language) {
        const std::string_view rest = locale.substr(std::min(language.locale.size(), locale.size()));
        return locale.starts_with(language.locale) &&
               (rest.empty() || std::string_view("_.@").find(rest[0]) != std::string_view::npos);
    });
    return found == std::end(Languages) ? "Unknown" : found->name;
}

std::filesystem::path DataFolder() {
    const char* shared = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    const std::filesystem::path folder = shared && *shared
                                             ? std::filesystem::path(shared) / "quillbrook"
                                             : std::filesystem::path(home ? home : ".") / ".local/share/quillbrook";
    // Only this user of the machine may access the folder.
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, ignored);
    return folder;
}

// Whether the address shows that its network interface is connected. A link-local address does not show this, because
// an interface can give itself such an address without any network.
static bool IsAddress(const sockaddr* address) {
    if (!address) return false;
    if (address->sa_family == AF_INET) {
        const uint32_t number = ntohl(reinterpret_cast<const sockaddr_in*>(address)->sin_addr.s_addr);
        return number >> 16 != 0xA9FE;  // 169.254.x.x
    }
    return address->sa_family == AF_INET6 &&
           !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(address)->sin6_addr);
}

NetworkReachability ReadNetwork() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return NetworkReachability::LocalNetwork;
    const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> owner(all, freeifaddrs);
    auto network = NetworkReachability::None;
    for (const ifaddrs* entry = all; entry; entry = entry->ifa_next) {
        const bool isUp = (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
        if (!isUp || !IsAddress(entry->ifa_addr)) continue;
        const std::string_view name = entry->ifa_name;
        if (!name.starts_with("ww") && !name.starts_with("ppp")) return NetworkReachability::LocalNetwork;
        network = NetworkReachability::CarrierNetwork;
    }
    return network;
}

static float BatteryLevel() {
    std::error_code error;
    for (const auto& supply : std::filesystem::directory_iterator("/sys/class/power_supply", error)) {
        int percent = 0;
        if (std::ifstream(supply.path() / "capacity") >> percent) return static_cast<float>(percent) / 100;
    }
    return -1;
}

Device ThisDevice(const std::filesystem::path& dataFolder) {
    utsname system{};
    uname(&system);
    return {.id = KeptId(dataFolder / "device-id"),
            .language = std::string(LanguageName(SystemLocale())),
            .operatingSystem = std::string(system.sysname) + " " + system.release,
            .model = system.machine,
            .memoryMegabytes = static_cast<int32_t>(sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) / (1024 * 1024)),
            .batteryLevel = BatteryLevel(),
            .network = std::nullopt};
}

}
