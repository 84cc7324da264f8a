#include "Game/Services/Player/Support/SupportSettings.h"

#include <stdexcept>

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"

namespace Game::Services::Support {

RECORD_MEMBERS(SupportSettings, "Game.Services.Support.SupportSettings", emailAddress, storePage, termsOfService,
               privacyPolicy)

SupportSettings ReadSupportSettings() {
    static constexpr const char* File = "Assets/Settings/Support.json";
    SupportSettings settings;
    if (const auto fault = Engine::OverwriteFromJson(settings, Engine::Files::Read(File).value_or(""))) {
        throw std::runtime_error(std::string(File) + ": " + *fault);
    }
    return settings;
}

}
