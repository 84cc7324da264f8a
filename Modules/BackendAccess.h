#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"
#include "Modules/BackendSettings.h"
#include "Modules/Logging/ModuleLoggers.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Velmora {

// Registers all by which the game reaches the maker's backend: requests, the player's account and the ways of signing in,
// records that are kept there, its clock, its web shop, and how good the connection is. The container has to know the frame, the
// preferences, the loggers of the modules, the device and its platforms for signing in.
void InstallBackendAccess(Engine::Container& container, Http::AuthorizedRequestBuilderConfiguration backend,
                          BackendSettings settings = {});

// Lays the configuration that the backend chooses for the player over the container's `Config`. Besides, a worker has to be
// there.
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
