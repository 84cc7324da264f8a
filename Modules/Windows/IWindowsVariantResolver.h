#pragma once

#include "Modules/Windows/WindowId.h"

namespace Velmora::Windows {

// Chooses the variant in which a window is shown.
class IWindowsVariantResolver {
public:
    virtual ~IWindowsVariantResolver() = default;
    virtual WindowRegistrationId Resolve(const WindowRegistrationId& id) = 0;
};

}
