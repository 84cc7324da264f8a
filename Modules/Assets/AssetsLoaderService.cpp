#include "Modules/Assets/AssetsLoaderService.h"

#include <stdexcept>
#include <utility>

#include "Engine/Files/Files.h"

namespace Velmora::Assets {

using Engine::Object;
using Engine::Task;
using FeatureAssets::AssetAddress;
using FeatureAssets::SceneReference;

static constexpr std::string_view LogTag = "[AssetsLoaderService]";
static constexpr std::string_view FeatureLogPrefix = "[FeatureAssetLoader]";

static void Report(const Progress& progress, float part) {
    if (progress) progress(part);
}

namespace {

// The asset is in use as another type than the wanted one.
struct TypeMismatch : std::logic_error {
    using logic_error::logic_error;
};

}

static std::string AddressOf(const FeatureVariantReferenceBase& variant) {
    return AssetAddress(variant.featureType.name, variant.variantName).ToString();
}

std::string ToString(const AssetReference& reference) {
    if (const auto* resource = std::get_if<ResourcesAssetReference>(&reference)) return resource->path;
    if (const auto* addressable = std::get_if<AddressableAssetReference>(&reference)) {
        return "Addressable asset reference: " + addressable->address;
    }
    const auto* variant = std::get_if<FeatureVariantReferenceBase>(&reference);
    return AddressOf(variant ? *variant : std::get<FeatureAssetReferenceBase>(reference).variant);
}

AssetsLoaderService::AssetsLoaderService(AssetSources sources, Engine::World& world, Logging::ILogger& logger,
                                         FeatureAssets::FeatureAssetClient* features, Folders folders)
    : m_sources(sources), m_world(world), m_logger(logger), m_features(features), m_folders(std::move(folders)) {}

FeatureAssets::FeatureAssetClient& AssetsLoaderService::Features() const {
    if (!m_features) throw std::logic_error("this application downloads no features");
    return *m_features;
}

Task<const void*> AssetsLoaderService::Load(AssetReference reference, const AssetType& type, Memory::MemoryContext memory,
                                            Engine::CancellationToken token, Progress progress) {
    token.ThrowIfCancelled();
    Report(progress, 0);
    auto load = std::visit([&](const auto& kind) { return LoadFrom(kind, {type, memory, token, progress}); }, reference);
    const void* asset = co_await std::move(load);
    Report(progress, 1);
    co_return asset;
}

Task<const void*> AssetsLoaderService::LoadFrom(const ResourcesAssetReference& reference, Wanted wanted) {
    try {
        m_resources.push_back(Share(m_folders.resources, reference.path, wanted.type));
        co_return m_resources.back().get();
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Can't load resource {1}", LogTag, reference.path);
        co_return nullptr;
    }
}

Task<const void*> AssetsLoaderService::LoadFrom(const AddressableAssetReference& reference, Wanted wanted) {
    co_return LoadAddress(reference.address, wanted.type, wanted.memory);
}

Task<const void*> AssetsLoaderService::LoadFrom(const FeatureVariantReferenceBase& reference, Wanted wanted) {
    try {
        const void* asset = co_await Features().LoadVariantAsync(reference.featureType, reference.variantName, wanted.memory,
                                                                 wanted.token, wanted.progress);
        if (reference.featureType.key == wanted.type.key) co_return asset;
        throw std::logic_error("Feature asset " + std::string(reference.featureType.key->name) + " is not of type " +
                               std::string(wanted.type.key->name));
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Failed to load asset {1}", FeatureLogPrefix, AddressOf(reference));
        co_return nullptr;
    }
}

Task<const void*> AssetsLoaderService::LoadFrom(const FeatureAssetReferenceBase& reference, Wanted wanted) {
    const auto& variant = reference.variant;
    try {
        const auto selected = reference.select(co_await Features().LoadVariantAsync(
            variant.featureType, variant.variantName, wanted.memory, wanted.token, wanted.progress));
        if (selected.type == wanted.type.key) co_return selected.asset;
        if (selected.type == Engine::KeyOf<std::string>()) {
            co_return LoadAddress(*static_cast<const std::string*>(selected.asset), wanted.type, wanted.memory);
        }
        throw std::logic_error("the selected member is a " + std::string(selected.type->name) + ", not a " +
                               std::string(wanted.type.key->name));
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Failed to load asset {1}", FeatureLogPrefix, AddressOf(variant));
        co_return nullptr;
    }
}

const void* AssetsLoaderService::LoadAddress(const std::string& address, const AssetType& type,
                                             const Memory::MemoryContext& memory) {
    try {
        const auto asset = Share(m_folders.data, address, type);
        memory.AttachDependency(std::const_pointer_cast<void>(asset));
        return asset.get();
    } catch (const TypeMismatch&) {
        m_logger.Error("{0} Asset at address {1} is not a {2}", LogTag, address, type.key->name);
        return nullptr;
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Error occurred during loading asset at address {1}.", LogTag, address);
        return nullptr;
    }
}

std::shared_ptr<const void> AssetsLoaderService::Share(const std::filesystem::path& folder, const std::string& name,
                                                       const AssetType& type) {
    // Names may come from downloaded records, and must not lead out of the folder.
    if (!Engine::Files::IsInsideFolder(name)) throw std::runtime_error("'" + name + "' is not a valid asset name");
    const std::string key = (folder / name).string();
    if (const auto found = m_shared.find(key); found != m_shared.end()) {
        if (auto asset = found->second.asset.lock()) {
            if (found->second.type == type.key) return asset;
            throw TypeMismatch("it was loaded as a " + std::string(found->second.type->name) + ", not a " +
                               std::string(type.key->name));
        }
    }
    auto asset = type.read(m_sources, folder, name);
    std::erase_if(m_shared, [](const auto& entry) { return entry.second.asset.expired(); });
    m_shared.insert_or_assign(key, Shared{type.key, asset});
    return asset;
}

Task<LoadResult<Object>> AssetsLoaderService::LoadSceneAsync(AssetReference reference, SceneMode mode,
                                                             Memory::MemoryContext memory, Engine::CancellationToken token,
                                                             Progress progress) {
    token.ThrowIfCancelled();
    Report(progress, 0);
    LoadResult<Object> scene;
    if (const auto* resource = std::get_if<ResourcesAssetReference>(&reference)) {
        try {
            scene.asset = &PlaceScene(resource->path, mode);
        } catch (const std::exception& error) {
            m_logger.Error(error, "{0} Can't load build-in scene {1}", LogTag, resource->path);
        }
    } else if (const auto* addressable = std::get_if<AddressableAssetReference>(&reference)) {
        scene.asset = LoadSceneAt(addressable->address, mode, memory);
    } else if (const auto* feature = std::get_if<FeatureAssetReferenceBase>(&reference)) {
        scene.asset = co_await LoadFeatureScene(*feature, mode, memory, token, progress);
    } else {
        throw std::logic_error("A variant is not a scene: select a scene in it with a FeatureAssetReference.");
    }
    Report(progress, 1);
    co_return scene;
}

Task<Object*> AssetsLoaderService::LoadFeatureScene(FeatureAssetReferenceBase reference, SceneMode mode,
                                                    Memory::MemoryContext memory, Engine::CancellationToken token,
                                                    Progress progress) {
    const auto& [feature, variantName] = reference.variant;
    try {
        const auto selected =
            reference.select(co_await Features().LoadVariantAsync(feature, variantName, memory, token, progress));
        token.ThrowIfCancelled();
        if (selected.type != Engine::KeyOf<SceneReference>()) throw std::logic_error("the selected member is not a scene");
        const auto& scene = *static_cast<const SceneReference*>(selected.asset);
        co_return LoadSceneAt(AssetAddress(feature.name, variantName, scene.sceneName).ToString(), mode, memory);
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Failed to load scene {1}", FeatureLogPrefix, AddressOf(reference.variant));
        co_return nullptr;
    }
}

Object* AssetsLoaderService::LoadSceneAt(const std::string& address, SceneMode mode, const Memory::MemoryContext& memory) {
    try {
        Object& scene = PlaceScene(address, mode);
        memory.AttachDependency(std::make_shared<Engine::DisposableAction>([scene = Engine::Handle<Object>(scene)] {
            if (scene) scene->Destroy();
        }));
        return &scene;
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Error occurred during loading asset at address {1}", LogTag, address);
        return nullptr;
    }
}

Object& AssetsLoaderService::PlaceScene(const std::string& address, SceneMode mode) {
    const auto scene = Share(m_folders.data, address, AssetTypeOf<ObjectTemplate>);
    Object& object = static_cast<const ObjectTemplate*>(scene.get())->Create(m_world.Root());
    if (mode == SceneMode::Single) {
        for (const auto& other : std::exchange(m_scenes, {})) {
            if (other) other->Destroy();
        }
    }
    std::erase_if(m_scenes, [](const auto& other) { return !other; });
    m_scenes.push_back(object);
    return object;
}

Task<> AssetsLoaderService::DownloadAsync(AssetReference reference, Engine::CancellationToken token, Progress progress) {
    token.ThrowIfCancelled();
    Report(progress, 0);
    const auto* variant = std::get_if<FeatureVariantReferenceBase>(&reference);
    if (const auto* asset = std::get_if<FeatureAssetReferenceBase>(&reference)) variant = &asset->variant;
    if (variant) co_await Features().DownloadAsync(variant->featureType, variant->variantName, token, progress);
    Report(progress, 1);
}

}
