#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"
#include "Modules/BackendSettings.h"
#include "Modules/Logging/ModuleLoggers.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Velmora {

// Registers the services that talk to the backend: requests, the player's account and sign-in, cloud storage, server
// time, the web shop, and the check of the network's quality. Needs the frame, the preferences, and the services of the
// platform and of InstallModuleLoggers.
void InstallBackendAccess(Engine::Container& container, Http::AuthorizedRequestBuilderConfiguration backend,
                          BackendSettings settings = {});

// Registers the service that loads the player's own configuration from the backend (segmentation). The service writes
// it into the `Config` of the container. Needs an Engine::Worker and the services of InstallBackendAccess.
template <class Config>
void InstallSegmentation(Engine::Container& container, const std::filesystem::path& dataFolder) {
    using namespace Segmentation;
    container
        .Single<RemoteSegmentationServiceOf<Config>>(
            [cache = dataFolder / "remote_config_data.config"](Engine::Container& c) {
                auto& logger = c.Get<Logging::RemoteSegmentationLogger>();
                auto& config = c.Get<Config>();
                auto* adapter = c.Try<ConfigAdapter<Config>>();
                return std::make_unique<RemoteSegmentationServiceOf<Config>>(
                    config, c.Get<BackendSettings>().segmentation, c.Get<Http::AuthorizedHttpRequestService>(),
                    c.Get<Http::AuthorizedRequestBuilder>(), c.Get<User::UserService>(), SegmentationCache(cache, logger),
                    c.Get<Engine::Worker>(), c.Get<Engine::Frame>().Errors(), logger, [adapter, &config] {
                        if (adapter) adapter->AdaptConfig(config);
                    });
            })
        .template As<RemoteSegmentationService>();
}

}
