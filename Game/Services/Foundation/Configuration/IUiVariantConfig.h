#pragma once

namespace Game::Services::Configuration {

// Tells whether the game uses its new or its old user interface.
class IUiVariantConfig {
public:
    virtual ~IUiVariantConfig() = default;
    virtual bool UseNewUI() = 0;
};

}
