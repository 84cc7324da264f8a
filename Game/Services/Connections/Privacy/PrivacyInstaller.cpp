#include "Game/Services/Connections/Privacy/PrivacyInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Files/Files.h"
#include "Game/Services/Foundation/Deletion/UserDeletionService.h"
#include "Modules/Attribution/AppsflyerService.h"
#include "Modules/Logging/ModuleLoggers.h"
#include "Modules/Privacy/AdsIdentifier.h"
#include "Modules/Privacy/ConsentCleanerService.h"
#include "Modules/Privacy/ConsentService.h"

namespace Game::Services::Privacy {

using namespace Velmora::Privacy;
using Engine::Container;
using Velmora::Attribution::AppsflyerModuleSettings;
using Velmora::Attribution::AppsflyerService;
using Velmora::Logging::AppsflyerLogger;
using Velmora::Logging::IGlobalLogger;

static constexpr const char* SettingsFile = "Assets/Settings/Privacy.json";

namespace {

struct PrivacySettings {
    ConsentSettings consent;
    AppsflyerModuleSettings attribution;
    RECORD(PrivacySettings);
};
RECORD_MEMBERS(PrivacySettings, "Game.Services.Privacy.PrivacySettings", consent, attribution)

std::unique_ptr<PrivacySettings> ReadSettings() {
    auto settings = std::make_unique<PrivacySettings>();
    if (const auto fault = Engine::OverwriteFromJson(*settings, Engine::Files::Read(SettingsFile).value_or(""))) {
        throw std::runtime_error(std::string(SettingsFile) + ": " + *fault);
    }
    return settings;
}

}

void InstallPrivacy(Container& container) {
    container.Single<PrivacySettings>([](Container&) { return ReadSettings(); });
    container
        .Single<ConsentService>([](Container& c) {
            return std::make_unique<ConsentService>(c.Get<Platform::ConsentSdk>(), c.Get<PrivacySettings>().consent,
                                                    c.Get<Engine::Frame>(), c.Get<Velmora::Logging::ConsentServiceLogger>());
        })
        .As<IConsentService>();
    Register<ConsentCleanerService>(container);
    Register<Deletion::UserDeletionService>(container);
    Register<AndroidAdsIdentifierProvider, IAdsIdentifierProvider, IAdsIdentifierInitializer>(container);
    Register<AppTrackingTransparency>(container);
    container.Single<AppsflyerLogger>([](Container& c) {
        return std::make_unique<AppsflyerLogger>(c.Get<Velmora::Logging::LogManager>(),
                                                 c.Get<PrivacySettings>().attribution.isDebugging);
    });
    container.Single<AppsflyerService>([](Container& c) {
        return std::make_unique<AppsflyerService>(c.Get<Platform::AppsflyerSdk>(), c.Get<PrivacySettings>().attribution,
                                                  c.Get<Platform::Device>(), c.Get<AppsflyerLogger>());
    });
}

}
