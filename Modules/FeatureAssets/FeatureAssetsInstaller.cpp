#include "Modules/FeatureAssets/FeatureAssetsInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Modules/FeatureAssets/FeatureAssetClient.h"
#include "Modules/Logging/ModuleLoggers.h"

namespace Velmora::FeatureAssets {

using namespace AssetService;
using Engine::Container;
using Engine::Frame;
using Logging::ModuleLoggers;

void InstallFeatureAssets(Container& container, const std::filesystem::path& dataFolder) {
    Register<ImmutableFileCache>(container);
    container.Single<AssetServiceClient>([dataFolder](Container& c) {
        AssetServiceClientConfig config{.cacheDirectory = dataFolder / "asset-service"};
        // Desktop builds use the Android assets.
        const std::string& platform = c.Get<Platform::Device>().platform;
        if (platform == "ios" || platform == "web") config.platform = platform;
        return std::make_unique<AssetServiceClient>(
            config, c.Get<ImmutableFileCache>(), c.Get<Http::AuthorizedHttpRequestService>(),
            c.Get<Http::AuthorizedRequestBuilder>(), c.Get<User::UserService>(), c.Get<Platform::Device>(), c.Get<Frame>(),
            c.Get<ModuleLoggers>().Global());
    });
    container.Single<BundleStore>([dataFolder](Container& c) {
        return std::make_unique<BundleStore>(dataFolder / "Bundles", c.Get<Engine::Web::Client>(), c.Get<Engine::Worker>(),
                                             c.Get<Frame>().Errors());
    });
    Register<FeatureAssetCatalog>(container);
    Register<FeatureAssetClient>(container);
}

}
