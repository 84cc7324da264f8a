#include "Modules/Storage/StorageServiceInstaller.h"

#include "Modules/Logging/ModuleLoggers.h"
#include "Modules/Storage/StorageService.h"

namespace Velmora::Storage {

using Engine::Container;

void InstallStorageService(Container& container, const std::filesystem::path& dataFolder) {
    container.Single<GZipJsonFileStorageAdapter>([](Container&) { return std::make_unique<GZipJsonFileStorageAdapter>(); })
        .As<IAsyncFileAdapter>();
    container.Single<StorageService>([dataFolder](Container& c) {
        return std::make_unique<StorageService>(c.Get<Engine::Files::Preferences>(), dataFolder, c.Get<IAsyncFileAdapter>(),
                                                c.Try<CloudStorage::ICloudStorage>(), c.Get<Engine::Worker>(),
                                                c.Get<Logging::StorageCoreLogger>());
    });
}

}
