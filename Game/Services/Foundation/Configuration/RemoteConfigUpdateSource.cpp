#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"

#include "Engine/Records/ReadableJson.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"

namespace Game::Services::Configuration {

void RemoteConfigUpdateSource::LogMistakes(std::string_view configs) const {
    for (const std::string& mistake : Engine::FindMistakes(m_configs, configs)) {
        m_logger.Error("In the new configuration {0}", mistake);
    }
}

}
