#pragma once

#include <memory>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Records/Record.h"

namespace Velmora::FeatureAssets {

// A member of a downloaded record that stands for a scene in the same bundle.
struct SceneReference {
    std::string sceneName;
    RECORD(SceneReference);
};

// What a feature downloads is a record of its own:
//
//     struct RegionSceneAsset {
//         SceneReference scene;
//         RECORD(RegionSceneAsset);
//     };
//
// Its variants are known under the name of the record, or under another if it has a `static constexpr std::string_view
// FeatureName`.
struct FeatureType {
    Engine::TypeKey key;
    std::string_view name;
    const Engine::RecordType& (*record)();
    std::shared_ptr<void> (*make)();

    bool operator==(const FeatureType& other) const { return key == other.key; }
};

template <class T>
constexpr std::string_view FeatureNameOf() {
    if constexpr (requires { T::FeatureName; }) {
        return T::FeatureName;
    } else {
        return Engine::KeyOf<T>()->name;
    }
}

template <class T>
inline constexpr FeatureType FeatureTypeOf{Engine::KeyOf<T>(), FeatureNameOf<T>(), &Engine::DescribeRecord<T>,
                                           []() -> std::shared_ptr<void> { return std::make_shared<T>(); }};

}
