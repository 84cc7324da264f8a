#pragma once

#include <memory>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Records/Record.h"

namespace Velmora::FeatureAssets {

// A member of a downloaded record that refers to a scene in the same bundle. The member's name selects the file:
// `scene` refers to "Scene.xml".
struct SceneReference {
    std::string sceneName;  // set when the bundle is loaded
    RECORD(SceneReference);
};

// Describes the record that contains the assets of a downloadable feature.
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
