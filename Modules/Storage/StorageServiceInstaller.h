#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::Storage {

// Registers the stores of the modules. The container has to know the preferences, the worker and the loggers of the modules;
// the backend's store is there if it is registered. Whoever registers an IAsyncFileAdapter of its own afterwards has the
// files in that form.
void InstallStorageService(Engine::Container& container, const std::filesystem::path& dataFolder);

}
