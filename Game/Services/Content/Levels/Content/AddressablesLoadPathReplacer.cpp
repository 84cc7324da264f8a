#include "Game/Services/Content/Levels/Content/AddressablesLoadPathReplacer.h"

#include "Game/Services/Content/Levels/Content/ContentServer.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Modules/FeatureAssets/BundleStore.h"
#include "Platform/Device/BuildInfoProvider.h"
#include "Platform/Device/Device.h"

namespace Game::Services::Levels::Content {

static constexpr std::string_view RemoteBundlesPathKey = "REMOTE_BUNDLES_PATH";
static constexpr const char* RelativePathToAddressablesRoot = "internal-tools/client-automation/Quillbrook/addressables";
static constexpr const char* Environment = "production";

static std::string JoinSegments(std::initializer_list<std::string> segments) {
    std::string path;
    for (const std::string& segment : segments) {
        if (segment.empty()) continue;
        if (!path.empty() && !path.ends_with('/')) path += '/';
        path += segment;
    }
    return path;
}

void AddressablesLoadPathReplacer::Initialize() {
    m_staticPath = JoinSegments({RelativePathToAddressablesRoot, Environment, Get<Platform::Device>().applicationVersion,
                                 Get<Platform::BuildInfoProvider>().GetBuildVersion()});
    Get<Velmora::FeatureAssets::BundleStore>().SetAddressRule(
        [this](std::string address) { return InternalIdTransformFunc(std::move(address)); });
    Log("AddressablesLoadPathReplacer Initialized");
}

std::string AddressablesLoadPathReplacer::ConstructPath() const {
    const std::string locale = Get<Localization::ILocalizationCodeSource>().SelectedLocaleCode();
    return JoinSegments({Get<ContentServer>().GetBaseDownloadUrl(locale), m_staticPath});
}

std::string AddressablesLoadPathReplacer::InternalIdTransformFunc(std::string address) const {
    size_t at = address.find(RemoteBundlesPathKey);
    if (at == std::string::npos) return address;
    Log("location.InternalId URL : " + address);
    const std::string path = ConstructPath();
    for (; at != std::string::npos; at = address.find(RemoteBundlesPathKey, at + path.size())) {
        address.replace(at, RemoteBundlesPathKey.size(), path);
    }
    Log("location.InternalId result : " + address);
    return address;
}

void AddressablesLoadPathReplacer::Log(const std::string& message) const {
    Get<Velmora::Logging::IGlobalLogger>().Information("[AddressablesLoadPathReplacer] {0}", message);
}

}
