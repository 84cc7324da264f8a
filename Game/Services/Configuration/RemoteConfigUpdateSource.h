#pragma once

#include <vector>

#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Game::Services::Configuration {

using Velmora::Segmentation::ConfigUpdateResult;

// Told when the backend has been asked for the configuration. After an error everything is as it was.
class IRemoteConfigUpdateHandler {
public:
    virtual ~IRemoteConfigUpdateHandler() = default;
    virtual void OnConfigUpdated(ConfigUpdateResult result) = 0;
};

// Tells them, one after another. What is in place when the game starts is not announced.
class RemoteConfigUpdateSource {
public:
    RemoteConfigUpdateSource(Velmora::Segmentation::RemoteSegmentationService& segmentation,
                             std::vector<IRemoteConfigUpdateHandler*> handlers)
        : m_handlers(std::move(handlers)),
          m_updates(segmentation.ConfigUpdated.Subscribe([this](ConfigUpdateResult result) { NotifyUpdated(result); })) {}

private:
    void NotifyUpdated(ConfigUpdateResult result) {
        for (IRemoteConfigUpdateHandler* handler : m_handlers) handler->OnConfigUpdated(result);
    }

    const std::vector<IRemoteConfigUpdateHandler*> m_handlers;
    const Engine::Subscription m_updates;
};

}
