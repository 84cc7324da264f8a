#pragma once

namespace Game::Services::Configuration {

// Which of its two looks the game has.
class IUiVariantConfig {
public:
    virtual ~IUiVariantConfig() = default;
    virtual bool UseNewUI() = 0;
};

}
