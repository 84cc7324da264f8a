#pragma once

#include "Engine/Records/Record.h"

namespace Game::Services::TopBar {

enum class HoodCounterId : int32_t { Coins, Lives, Stars };
ENUM_NAMES(HoodCounterId, Coins, Lives, Stars)

class IHoodCounterAvailabilityProvider {
public:
    virtual ~IHoodCounterAvailabilityProvider() = default;
    virtual TopBar::HoodCounterId HoodCounterId() const = 0;
    virtual bool IsAvailable() const = 0;
};

}
