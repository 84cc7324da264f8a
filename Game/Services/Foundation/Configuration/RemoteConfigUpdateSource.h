#pragma once

#include <vector>

#include "Modules/Logging/ILogger.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Game::Services::Configuration {

using Velmora::Segmentation::ConfigUpdateResult;
struct GameplayRemoteConfigs;

// Handlers are notified after each request for the configuration. On `Success`, the new values are already in use. On
// `Error`, the request has failed, and the values are unchanged. If the received configuration cannot be read, handlers
// are not notified.
class IRemoteConfigUpdateHandler {
public:
    virtual ~IRemoteConfigUpdateHandler() = default;
    virtual void OnConfigUpdated(ConfigUpdateResult result) = 0;
};

// Passes the results of requests for the configuration to all handlers, one after another (see
// IRemoteConfigUpdateHandler). Does not call them when the game starts and applies the cached configuration.
class RemoteConfigUpdateSource {
public:
    RemoteConfigUpdateSource(Velmora::Segmentation::RemoteSegmentationService& segmentation,
                             const GameplayRemoteConfigs& configs, std::vector<IRemoteConfigUpdateHandler*> handlers,
                             Velmora::Logging::ILogger& logger)
        : m_configs(configs), m_handlers(std::move(handlers)), m_logger(logger),
          m_receipts(segmentation.ConfigReceived.Subscribe([this](std::string_view configs) { LogMistakes(configs); })),
          m_updates(segmentation.ConfigUpdated.Subscribe([this](ConfigUpdateResult result) { NotifyUpdated(result); })) {}

private:
    void LogMistakes(std::string_view configs) const;
    void NotifyUpdated(ConfigUpdateResult result) {
        for (IRemoteConfigUpdateHandler* handler : m_handlers) handler->OnConfigUpdated(result);
    }

    const GameplayRemoteConfigs& m_configs;
    const std::vector<IRemoteConfigUpdateHandler*> m_handlers;
    Velmora::Logging::ILogger& m_logger;
    const Engine::Subscription m_receipts;
    const Engine::Subscription m_updates;
};

}
