#pragma once

#include "Engine/Composition/ServiceUser.h"

namespace Game::Services::Levels::Content {

// Completes the download addresses of asset bundles. The build contains only a placeholder and a file name, because the
// host depends on the configuration and on the player's language.
class AddressablesLoadPathReplacer : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // After this call, BundleStore passes the address of each download through InternalIdTransformFunc.
    void Initialize();

    // Replaces the placeholder in an address.
    std::string InternalIdTransformFunc(std::string address) const;

private:
    std::string ConstructPath() const;
    void Log(const std::string& message) const;

    std::string m_staticPath;
};

}
