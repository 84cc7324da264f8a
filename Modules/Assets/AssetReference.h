#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <variant>

#include "Modules/FeatureAssets/FeatureType.h"

namespace Velmora::Assets {

// Settings that stay loaded until the application ends, and scenes that stay until another scene replaces them. The
// path of settings is their file below "Assets/Settings", without ".json". The path of a scene is its file below
// "Assets/Templates", without ".xml".
struct ResourcesAssetReference {
    std::string path;

    explicit ResourcesAssetReference(std::string assetPath) : path(std::move(assetPath)) {}
    bool operator==(const ResourcesAssetReference&) const = default;
};

// All other assets that are shipped with the application. The address of data is its file below "Assets/Data", without
// ".json". The address of a template or scene is its file below "Assets/Templates", without ".xml". The address of a
// picture is its name.
struct AddressableAssetReference {
    std::string address;

    explicit AddressableAssetReference(std::string assetAddress) : address(std::move(assetAddress)) {}
    bool operator==(const AddressableAssetReference&) const = default;
};

// Refers to the record of a feature variant. Each variant of a downloadable feature is a bundle with a record, pictures
// and templates.
struct FeatureVariantReferenceBase {
    FeatureAssets::FeatureType featureType;
    std::string variantName;

    bool operator==(const FeatureVariantReferenceBase&) const = default;
};

template <class T>
struct FeatureVariantReference : FeatureVariantReferenceBase {
    explicit FeatureVariantReference(std::string variant)
        : FeatureVariantReferenceBase{FeatureAssets::FeatureTypeOf<T>, std::move(variant)} {}
};

// Refers to one member of a variant's record: a record, a scene, or the address of another asset in the bundle.
struct FeatureAssetReferenceBase {
    struct Selected {
        Engine::TypeKey type;
        const void* asset;
    };

    FeatureVariantReferenceBase variant;
    std::function<Selected(const void* featureAsset)> select;

    bool operator==(const FeatureAssetReferenceBase& other) const { return variant == other.variant; }
};

// For example, the scene of the variant "harbour":
//
//     FeatureAssetReference<RegionSceneAsset>("harbour", &RegionSceneAsset::scene)
template <class T>
struct FeatureAssetReference : FeatureAssetReferenceBase {
    template <class Selector>
    FeatureAssetReference(std::string variantName, Selector selector)
        : FeatureAssetReferenceBase{FeatureVariantReference<T>(std::move(variantName)), [selector](const void* asset) {
                                        const auto& selected = std::invoke(selector, *static_cast<const T*>(asset));
                                        return Selected{Engine::KeyOf<std::remove_cvref_t<decltype(selected)>>(), &selected};
                                    }} {
        static_assert(std::is_reference_v<std::invoke_result_t<Selector, const T&>>,
                      "the selector must return a reference into the record");
    }
};

using AssetReference =
    std::variant<ResourcesAssetReference, AddressableAssetReference, FeatureVariantReferenceBase, FeatureAssetReferenceBase>;

// For log messages.
std::string ToString(const AssetReference& reference);

}
