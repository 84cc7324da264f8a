#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::Storage {

// To use another file format, register an IAsyncFileAdapter after this call.
void InstallStorageService(Engine::Container& container, const std::filesystem::path& dataFolder);

}
