#pragma once

namespace Game::Services::Configuration {

class IUiVariantConfig {
public:
    virtual ~IUiVariantConfig() = default;
    virtual bool UseNewUI() = 0;
};

}
