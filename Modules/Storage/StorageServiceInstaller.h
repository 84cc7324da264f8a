#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::Storage {

// Registers the StorageService, which needs the preferences, the worker and the loggers of the modules. The backend's
// storage is only available if an ICloudStorage is registered. To use another file format, register an
// IAsyncFileAdapter after this call.
void InstallStorageService(Engine::Container& container, const std::filesystem::path& dataFolder);

}
