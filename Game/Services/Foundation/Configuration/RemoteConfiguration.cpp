#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Engine/Records/RecordJson.h"

namespace Game::Services::Configuration {

static constexpr const char* ShippedFolder = "Assets/Settings/Configuration";

void ReadSections(const std::filesystem::path& file, GameplayRemoteConfigs& configs) {
    const auto text = Engine::Files::Read(file);
    if (!text) throw std::runtime_error(file.string() + ": there is no such file");
    if (const auto fault = Engine::OverwriteFromJson(configs, Engine::WithoutComments(*text))) {
        throw std::runtime_error(file.string() + ": " + *fault);
    }
}

GameplayRemoteConfigs ReadShippedConfiguration() {
    GameplayRemoteConfigs configs;
    for (const auto& file : std::filesystem::directory_iterator(ShippedFolder)) {
        if (file.path().extension() == ".json") ReadSections(file, configs);
    }
    return configs;
}

}
