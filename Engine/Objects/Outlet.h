#pragma once

#include <string>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Objects/World.h"

namespace Engine {

// Makes a service available to components that templates create, for as long as the outlet exists:
//
//     Engine::Outlet<IVibrationService> outlet(world, vibration);
//     if (auto* vibration = Engine::Outlet<IVibrationService>::Find(World())) vibration->Play(type);
template <class Service>
class Outlet {
public:
    Outlet(World& world, Service& service) : m_socket(world.Root().AddChild(Name())) { m_socket->Add<Socket>(service); }
    Outlet(const Outlet&) = delete;
    ~Outlet() {
        if (m_socket) m_socket->Destroy();
    }

    // The service, or null if no outlet provides it.
    static Service* Find(World& world) {
        const Object* place = world.Root().Find(Name());
        const auto* socket = place ? place->Get<Socket>() : nullptr;
        return socket ? &socket->service : nullptr;
    }

private:
    struct Socket : Component {
        explicit Socket(Service& found) : service(found) {}
        Service& service;
    };
    static std::string Name() { return std::string(KeyOf<Service>()->name); }

    Handle<Object> m_socket;
};

}
