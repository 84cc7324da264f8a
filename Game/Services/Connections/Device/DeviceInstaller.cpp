#include "Game/Services/Connections/Device/DeviceInstaller.h"

#include "Engine/Assets/BuiltFolder.h"
#include "Engine/Composition/ServiceUser.h"
#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Connections/Device/AnrWatchdogService.h"
#include "Game/Services/Connections/Device/AppsflyerUserIdSyncStep.h"
#include "Game/Services/Connections/Device/ClientVersionProvider.h"
#include "Game/Services/Connections/Device/FirebaseAnalyticsInstanceIdProvider.h"
#include "Game/Services/Connections/Device/LevelDiagnostics.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Modules/Boot/CallStep.h"
#include "Modules/Logging/LogManager.h"
#include "Platform/Device/BuildInfoProvider.h"

namespace Game::Services::Device {

using Engine::CancellationToken;
using Engine::Container;
using Engine::Task;
using Velmora::Boot::AddCallStep;
using Velmora::Boot::IPostBootStep;
using Velmora::Boot::IPreBootStep;
using Velmora::Logging::IGlobalLogger;

static constexpr const char* SettingsFolder = "Assets/Settings";

namespace {

void InstallWatchdog(Container& container) {
    container.Single<AnrWatchdogService>([](Container& c) {
        return std::make_unique<AnrWatchdogService>(
            c.Get<Configuration::AnrWatchdogConfig>(), c.Get<Velmora::Watchdog::AnrWatchdog>(),
            c.Get<Storage::PlayerPrefsStorage>(), c.Get<Velmora::Logging::LogManager>().GetLogger("ANR Watchdog"));
    });
    AddCallStep<IPreBootStep>(container, "AnrWatchdogPreboot", [](Container& c, CancellationToken) -> Task<> {
        c.Get<AnrWatchdogService>().TryEarlyStartFromCache();
        co_return;
    });
    AddCallStep<IPostBootStep>(container, "AnrWatchdogPostBoot", [](Container& c, CancellationToken) -> Task<> {
        c.Get<AnrWatchdogService>().TryStartRemote();
        co_return;
    });
}

void InstallPlayerIds(Container& container) {
    Register<Velmora::Login::LoginStatusDispatcher, Velmora::Login::ILoginStatusListener>(container);
    Register<AppsflyerUserIdSyncStep>(container);
    Register<FirebaseAnalyticsInstanceIdProvider>(container);
    // Requests the id early, so that it is known before the first purchase in the web shop. The provider continues the
    // request after `warmUp` is destroyed.
    AddCallStep<IPostBootStep>(container, "FirebaseIdWarmupStep", [](Container& c, CancellationToken) -> Task<> {
        const auto warmUp = c.Get<FirebaseAnalyticsInstanceIdProvider>().GetIdAsync();
        co_return;
    });
}

}

void InstallDevice(Container& container) {
    container.Single<Platform::BuildInfoProvider>([](Container&) {
        return std::make_unique<Platform::BuildInfoProvider>(Platform::LoadBuildInfo(SettingsFolder),
                                                             Platform::LoadBuildBranchInfo(Engine::Assets::BuiltFolder));
    });
    Register<ClientVersionProvider>(container);
    container.Single<LevelDiagnostics>([](Container& c) {
        return std::make_unique<LevelDiagnostics>(c.Get<Velmora::Logging::LogManager>().GetLogger("CoreGameplayController"),
                                                  c.Get<Platform::CrashReporter>());
    });
    InstallWatchdog(container);
    InstallPlayerIds(container);
}

}
