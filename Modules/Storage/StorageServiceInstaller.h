#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::Storage {

// The backend's storage is only available if an ICloudStorage is registered. To use another file format, register an
// IAsyncFileAdapter after this call.
void InstallStorageService(Engine::Container& container, const std::filesystem::path& dataFolder);

}
