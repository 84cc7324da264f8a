#pragma once

#include "Modules/Windows/WindowId.h"

namespace Velmora::Windows {

// Chooses the variant of a window for the look that the player sees: the classic or the new one.
class IWindowsVariantResolver {
public:
    virtual ~IWindowsVariantResolver() = default;
    virtual WindowRegistrationId Resolve(const WindowRegistrationId& id) = 0;
};

}
