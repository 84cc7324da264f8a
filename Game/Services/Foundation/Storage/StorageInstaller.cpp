#include "Game/Services/Foundation/Storage/StorageInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Files/Files.h"
#include "Engine/Frame/Worker.h"
#include "Game/Services/Foundation/Storage/FileStorage.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Services/Foundation/Storage/SaveGuard.h"
#include "Modules/FileStorage/FileStorageService.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/Storage/StorageServiceInstaller.h"
#include "Platform/CrashReports/CrashReporter.h"

namespace Game::Services::Storage {

using Engine::Container;
using Engine::Crypto::JsonAesCbcHmacCrypto;
using Velmora::FileStorage::FileStorageService;
using Velmora::FileStorage::IFileStorage;

static constexpr const char* KeyFile = "Assets/Settings/JsonGuard.json";

static Engine::Crypto::KeySetting ReadKey() {
    Engine::Crypto::KeySetting key;
    if (const auto fault = Engine::OverwriteFromJson(key, Engine::Files::Read(KeyFile).value_or(""))) {
        throw std::runtime_error(std::string(KeyFile) + ": " + *fault);
    }
    return key;
}

void InstallStorage(Container& container, const std::filesystem::path& dataFolder) {
    // This lambda holds the lock until the container has destroyed all other objects, because they may still write
    // files.
    container.Single<Engine::Files::FolderLock>(
        [lock = std::make_shared<Engine::Files::FolderLock>(dataFolder)](Container&) { return lock; });
    container.Single<Engine::Files::Preferences>([dataFolder](Container& c) {
        return std::make_unique<Engine::Files::Preferences>(dataFolder / "preferences.json",
                                                            c.Get<Engine::Frame>().Errors());
    });
    Velmora::Storage::InstallStorageService(container, dataFolder);
    Register<PlayerPrefsStorage>(container);
    Register<Engine::Worker>(container);
    Register<FileStorageService, IFileStorage>(container);
    container.Single<JsonAesCbcHmacCrypto>([](Container&) { return std::make_unique<JsonAesCbcHmacCrypto>(ReadKey()); });
    container
        .Single<FileStorage>([dataFolder](Container& c) {
            return std::make_unique<FileStorage>(dataFolder, c.Get<IFileStorage>(),
                                                 c.Get<Velmora::Logging::LogManager>().Logger(),
                                                 c.Get<JsonAesCbcHmacCrypto>());
        })
        .As<IStorageService>();
    container
        .Single<SaveGuard>([](Container& c) {
            // Creates the ApplicationEventsInvoker first, so that its listeners get each window event before the
            // SaveGuard does. They may change something that must be saved.
            c.Get<Velmora::Lifecycle::ApplicationEventsInvoker>();
            return std::make_unique<SaveGuard>(c.All<IUnsavedChanges>(), c.Get<Engine::Worker>(),
                                               c.Get<SaveGuard::WindowEvents>());
        })
        .As<Engine::EntryPoint>();
}

CrashNotes ToCrashReports(Container& container) {
    auto* reporter = container.Try<Platform::CrashReporter>();
    return {[reporter](const std::string& key, const std::string& value) {
                if (reporter) reporter->SetCustomKey(key, value);
            },
            [reporter](const char* line) {
                if (reporter) reporter->Log(line);
            }};
}

}
