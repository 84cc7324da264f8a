#pragma once

namespace Game::Services::Lives {

// What others ask of the player's lives. Where nobody is registered as this, levels cost none.
class ILivesState {
public:
    virtual ~ILivesState() = default;
    virtual bool IsEnable() const = 0;
    virtual bool HasAtLeastOneLife() const = 0;
};

}
