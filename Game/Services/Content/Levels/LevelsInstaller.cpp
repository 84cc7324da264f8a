#include "Game/Services/Content/Levels/LevelsInstaller.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"

#include "Engine/Assets/BuiltFolder.h"
#include "Engine/Files/Files.h"
#include "Game/Services/Content/Levels/Content/AddressablesLoadPathReplacer.h"
#include "Game/Services/Content/Levels/Content/ContentFormatMigrator.h"
#include "Game/Services/Content/Levels/LevelAvailabilityService.h"
#include "Game/Services/Content/Levels/LevelCounterService.h"
#include "Game/Services/Content/Levels/LevelProvider.h"
#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Storage/StorageInstaller.h"
#include "Modules/Logging/LogManager.h"

namespace Game::Services::Levels {

using namespace Content;
using namespace InternetReachability;
using namespace Progress;
using Configuration::GameplayRemoteConfigs;
using Engine::Container;
using Engine::Crypto::JsonAesCbcHmacCrypto;

static constexpr const char* HostsFile = "Assets/Settings/ContentHosts.json";
static constexpr const char* FilesDirectoryName = "TallowmereGameContent";

static ContentHosts ReadHosts(const std::string& backendUrl) {
    auto hosts = Engine::FromJson<ContentHosts>(Engine::Files::Read(HostsFile).value_or(""));
    if (!hosts) throw std::runtime_error(std::string(HostsFile) + " contains no settings");
    for (std::string* host : {&hosts->development, &hosts->production, &hosts->russianProduction}) {
        if (host->empty()) *host = backendUrl + "/content";
    }
    return *std::move(hosts);
}

static Velmora::Logging::ILogger& LoggerOf(Container& c) {
    return c.Get<Velmora::Logging::LogManager>().GetLogger("LevelContent");
}

static void InstallContent(Container& container, const std::filesystem::path& dataFolder, const std::string& backendUrl) {
    container.Single<ContentFormatMigrator>([dataFolder](Container& c) {
        return std::make_unique<ContentFormatMigrator>(dataFolder, c.Get<JsonAesCbcHmacCrypto>(), c.Get<Engine::Worker>(),
                                                       c.Get<Storage::PlayerPrefsStorage>(), LoggerOf(c));
    });
    container.Single<ContentStore>([dataFolder](Container& c) {
        const ContentStore::Folders folders{.included = Engine::Assets::BuiltFolder / FilesDirectoryName,
                                            .downloaded = dataFolder / FilesDirectoryName};
        return std::make_unique<ContentStore>(folders, c.Get<JsonAesCbcHmacCrypto>(), c.Get<Engine::Worker>(), LoggerOf(c));
    });
    container.Single<ContentServer>([backendUrl](Container& c) {
        return std::make_unique<ContentServer>(ReadHosts(backendUrl), c.Get<Configuration::ContentDownloadConfig>(),
                                               c.Get<Engine::Web::Client>(), c.Get<IInternetReachabilityProvider>(),
                                               c.Get<IServerReachabilityProvider>(), c.Get<ContentStore>(), LoggerOf(c));
    });
    Register<AddressablesLoadPathReplacer>(container);
    container.Single<BackendFilesLoader>([](Container& c) {
        return std::make_unique<BackendFilesLoader>(c.Get<ContentStore>(), c.Get<ContentServer>(),
                                                    c.Get<JsonAesCbcHmacCrypto>(), c.Get<Engine::Frame>(), LoggerOf(c));
    });
    container
        .Single<LevelProvider>([](Container& c) {
            return std::make_unique<LevelProvider>(
                c.Get<BackendFilesLoader>(), c.Get<GameplayRemoteConfigs>(), c.Get<IServerReachabilityProvider>(),
                c.Get<Storage::PlayerPrefsStorage>(), c.Get<Engine::Frame>(), LoggerOf(c));
        })
        .As<ILevelProvider>();
}

static void InstallProgress(Container& container) {
    container.Single<LevelProgressDataLoader>([](Container& c) {
        return std::make_unique<LevelProgressDataLoader>(c.Get<Storage::IStorageService>(), LoggerOf(c),
                                                         Storage::ToCrashReports(c));
    });
    container
        .Single<LevelSaveProgressService>([](Container& c) {
            auto progress = std::make_unique<LevelSaveProgressService>(
                c.Get<Storage::IStorageService>(), c.Get<LevelProgressDataLoader>(), c.Get<Engine::Frame>());
            progress->Saver().AlwaysSaveWith(c.Get<Saves::UserDataService>().Saver());
            return progress;
        })
        .As<Core::ILevelSaveProgressService, Storage::IUnsavedChanges>();
    container.Single<LevelRestoreService>(
        [](Container& c) { return std::make_unique<LevelRestoreService>(c.Get<LevelSaveProgressService>(), LoggerOf(c)); });
    container
        .Single<LevelCounterService>([](Container& c) {
            return std::make_unique<LevelCounterService>(
                c.Get<Storage::IStorageService>(), c.Get<Saves::CoreUserDataService>(), c.Get<Storage::PlayerPrefsStorage>(),
                c.Get<Engine::Frame>().Errors());
        })
        .As<Deletion::IDeletionDataListener, Storage::IUnsavedChanges>();
    Register<Saves::CoreUserDataService, Storage::IUnsavedChanges>(container);
}

static void InstallAvailability(Container& container) {
    container.Single<LevelAvailabilityService>([](Container& c) {
        return std::make_unique<LevelAvailabilityService>(
            c.Get<ILevelProvider>(), c.Get<LevelRestoreService>(),
            c.Get<Storage::DataServiceBase<Saves::UserData>>().Data().userProgress, c.Get<IInternetReachabilityProvider>(),
            c.Get<INoInternetGameChecker>(), c.Get<INoInternetPopupService>(), c.Get<ILoaderWithSpinnerPopupService>(),
            c.Get<Engine::Frame>());
    });
}

void InstallLevels(Container& container, const std::filesystem::path& dataFolder, const std::string& backendUrl) {
    InstallContent(container, dataFolder, backendUrl);
    InstallProgress(container);
    InstallAvailability(container);
}

}
