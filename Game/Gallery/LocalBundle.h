#pragma once

#include "Engine/Application/Application.h"
#include "Engine/Events/DisposableAction.h"
#include "Modules/FeatureAssets/AssetAddress.h"

namespace Game::Gallery {

// While this object exists, an asset bundle is available as if it had been downloaded for `variant`. The build makes
// the bundles from the folders in Assets/Backend/Bundles.
struct LocalBundle {
    LocalBundle(Engine::Application& application, const std::string& name,
                const Velmora::FeatureAssets::AssetAddress& variant);

    std::string catalog;                          // content of the bundle's catalog.json, if it has one
    std::vector<Engine::DisposableAction> parts;  // when destroyed, they remove the bundle's pictures and templates
};

}
