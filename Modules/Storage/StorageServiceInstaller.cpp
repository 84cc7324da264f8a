#include "Modules/Storage/StorageServiceInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Modules/Logging/ModuleLoggers.h"
#include "Modules/Storage/StorageService.h"

namespace Velmora::Storage {

using Engine::Container;

void InstallStorageService(Container& container, const std::filesystem::path& dataFolder) {
    Register<GZipJsonFileStorageAdapter, IAsyncFileAdapter>(container);
    container.Single<StorageService>([dataFolder](Container& c) {
        return std::make_unique<StorageService>(c.Get<Engine::Files::Preferences>(), dataFolder, c.Get<IAsyncFileAdapter>(),
                                                c.Try<CloudStorage::ICloudStorage>(), c.Get<Engine::Worker>(),
                                                c.Get<Logging::StorageCoreLogger>());
    });
}

}
