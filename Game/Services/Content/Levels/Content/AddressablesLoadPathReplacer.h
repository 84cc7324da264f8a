#pragma once

#include "Engine/Composition/ServiceUser.h"

namespace Game::Services::Levels::Content {

// Says where bundles lie that belong to one version of the application. The lists of a build name them only by a placeholder
// and a file, because the host depends on the configuration and on the player's language.
class AddressablesLoadPathReplacer : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // From now on every bundle that is downloaded is asked for at the address that this gives.
    void Initialize();

    // Whole addresses stay as they are.
    std::string InternalIdTransformFunc(std::string address) const;

private:
    std::string ConstructPath() const;
    void Log(const std::string& message) const;

    std::string m_staticPath;
};

}
