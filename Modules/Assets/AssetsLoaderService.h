#pragma once

#include <functional>
#include <map>
#include <vector>

#include "Engine/Objects/World.h"
#include "Engine/Tasks/Task.h"
#include "Modules/Assets/AssetReference.h"
#include "Modules/Assets/AssetType.h"
#include "Modules/FeatureAssets/FeatureAssetClient.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/Memory/MemoryContext.h"

namespace Velmora::Assets {

template <class T>
struct LoadResult {
    T* asset = nullptr;

    bool IsSuccess() const { return asset != nullptr; }
};

using FeatureAssets::Progress;

// Whether a scene replaces the loaded ones or is added to them.
enum class SceneMode : uint8_t { Single, Additive };

// An asset is loaded once and shared by all its users. It is freed some seconds after the memory contexts of all users
// have ended. Assets of a ResourcesAssetReference are never freed. If loading fails, the result has no asset and the
// error is logged.
class AssetsLoaderService {
public:
    struct Folders {
        std::filesystem::path resources;
        std::filesystem::path data;
    };

    AssetsLoaderService(AssetSources sources, Engine::World& world, Logging::ILogger& logger,
                        FeatureAssets::FeatureAssetClient* features, Folders folders);

    // T is ObjectTemplate, Engine::Drawing::Sprite or a record.
    template <class T>
    Engine::Task<LoadResult<const T>> LoadAssetAsync(AssetReference reference, Memory::MemoryContext memory,
                                                     Engine::CancellationToken token = {}, Progress progress = {}) {
        const void* asset =
            co_await Load(std::move(reference), AssetTypeOf<T>, std::move(memory), std::move(token), std::move(progress));
        co_return LoadResult<const T>{static_cast<const T*>(asset)};
    }

    // Creates a new copy of a scene's template directly below the root of the world. The copy is destroyed some seconds
    // after `memory` has ended, unless `reference` is a ResourcesAssetReference.
    Engine::Task<LoadResult<Engine::Object>> LoadSceneAsync(AssetReference reference, SceneMode mode,
                                                            Memory::MemoryContext memory,
                                                            Engine::CancellationToken token = {}, Progress progress = {});

    // Throws a std::exception if the download fails.
    Engine::Task<> DownloadAsync(AssetReference reference, Engine::CancellationToken token = {}, Progress progress = {});

private:
    struct Shared {
        Engine::TypeKey type;
        std::weak_ptr<const void> asset;
    };

    Engine::Task<const void*> Load(AssetReference reference, const AssetType& type, Memory::MemoryContext memory,
                                   Engine::CancellationToken token, Progress progress);

    struct Wanted {
        const AssetType& type;
        const Memory::MemoryContext& memory;
        Engine::CancellationToken token;
        const Progress& progress;
    };
    Engine::Task<const void*> LoadFrom(const ResourcesAssetReference& reference, Wanted wanted);
    Engine::Task<const void*> LoadFrom(const AddressableAssetReference& reference, Wanted wanted);
    Engine::Task<const void*> LoadFrom(const FeatureVariantReferenceBase& reference, Wanted wanted);
    Engine::Task<const void*> LoadFrom(const FeatureAssetReferenceBase& reference, Wanted wanted);

    std::shared_ptr<const void> Share(const std::filesystem::path& folder, const std::string& name, const AssetType& type);
    const void* LoadAddress(const std::string& address, const AssetType& type, const Memory::MemoryContext& memory);

    Engine::Object* LoadSceneAt(const std::string& address, SceneMode mode, const Memory::MemoryContext& memory);
    Engine::Task<Engine::Object*> LoadFeatureScene(FeatureAssetReferenceBase reference, SceneMode mode,
                                                   Memory::MemoryContext memory, Engine::CancellationToken token,
                                                   Progress progress);
    Engine::Object& PlaceScene(const std::string& address, SceneMode mode);
    FeatureAssets::FeatureAssetClient& Features() const;

    AssetSources m_sources;
    Engine::World& m_world;
    Logging::ILogger& m_logger;
    FeatureAssets::FeatureAssetClient* m_features;
    const Folders m_folders;

    std::map<std::string, Shared> m_shared;
    std::vector<std::shared_ptr<const void>> m_resources;
    std::vector<Engine::Handle<Engine::Object>> m_scenes;
};

}
