#pragma once

#include "Engine/Application/Application.h"
#include "Engine/Events/DisposableAction.h"
#include "Modules/FeatureAssets/AssetAddress.h"

namespace Game::Gallery {

// What the build made of a folder in Assets/Backend/Bundles, as if it had been downloaded for that variant.
struct LentBundle {
    LentBundle(Engine::Application& application, const std::string& name,
               const Velmora::FeatureAssets::AssetAddress& variant);

    std::string catalog;  // the record of the feature, if it has one
    std::vector<Engine::DisposableAction> parts;
};

}
