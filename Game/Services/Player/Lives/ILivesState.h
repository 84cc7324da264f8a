#pragma once

namespace Game::Services::Lives {

// If no ILivesState is registered, levels cost no lives.
class ILivesState {
public:
    virtual ~ILivesState() = default;
    virtual bool IsEnable() const = 0;
    virtual bool HasAtLeastOneLife() const = 0;
};

}
