#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <variant>

#include "Modules/FeatureAssets/FeatureType.h"

// What somebody wants to load, told by the place where it comes from.
namespace Velmora::Assets {

// Settings and scenes that belong to the application as such: once loaded they stay. Data is the file below
// "Assets/Settings", without its ".json".
struct ResourcesAssetReference {
    std::string path;

    explicit ResourcesAssetReference(std::string assetPath) : path(std::move(assetPath)) {}
    bool operator==(const ResourcesAssetReference&) const = default;
};

// Everything else that is shipped. The address of data is its file below "Assets/Data", without its ".json"; that of a
// template or a scene its file below "Assets/Templates"; that of a picture its name.
struct AddressableAssetReference {
    std::string address;

    explicit AddressableAssetReference(std::string assetAddress) : address(std::move(assetAddress)) {}
    bool operator==(const AddressableAssetReference&) const = default;
};

// A variant of what a feature downloads: its whole record.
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

// One thing in that record: a record of its own, a scene, or the address of something else in the bundle. Two references to
// one variant are equal, whatever they pick.
struct FeatureAssetReferenceBase {
    struct Selected {
        Engine::TypeKey type;
        const void* asset;
    };

    FeatureVariantReferenceBase variant;
    std::function<Selected(const void* featureAsset)> select;

    bool operator==(const FeatureAssetReferenceBase& other) const { return variant == other.variant; }
};

//     FeatureAssetReference<RegionSceneAsset>("harbour", &RegionSceneAsset::scene)
template <class T>
struct FeatureAssetReference : FeatureAssetReferenceBase {
    template <class Selector>
    FeatureAssetReference(std::string variantName, Selector selector)
        : FeatureAssetReferenceBase{FeatureVariantReference<T>(std::move(variantName)), [selector](const void* asset) {
                                        const auto& selected = std::invoke(selector, *static_cast<const T*>(asset));
                                        return Selected{Engine::KeyOf<std::remove_cvref_t<decltype(selected)>>(), &selected};
                                    }} {
        static_assert(std::is_reference_v<std::invoke_result_t<Selector, const T&>>, "it has to lie in the record");
    }
};

using AssetReference =
    std::variant<ResourcesAssetReference, AddressableAssetReference, FeatureVariantReferenceBase, FeatureAssetReferenceBase>;

}
