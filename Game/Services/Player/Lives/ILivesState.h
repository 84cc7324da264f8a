#pragma once

namespace Game::Services::Lives {

// Basic information about the player's lives. If no ILivesState is registered, levels cost no lives.
class ILivesState {
public:
    virtual ~ILivesState() = default;
    virtual bool IsEnable() const = 0;
    virtual bool HasAtLeastOneLife() const = 0;
};

}
