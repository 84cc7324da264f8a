#pragma once

#include <string>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Objects/World.h"

namespace Engine {

// Makes a service available to components that templates create, for as long as this object exists:
//
//     Engine::WorldService<IVibrationService> service(world, vibration);
//     if (auto* vibration = Engine::WorldService<IVibrationService>::Find(World())) vibration->Play(type);
template <class Service>
class WorldService {
public:
    WorldService(World& world, Service& service) : m_holder(world.Root().AddChild(Name())) {
        m_holder->Add<Holder>(service);
    }
    WorldService(const WorldService&) = delete;
    ~WorldService() {
        if (m_holder) m_holder->Destroy();
    }

    static Service* Find(World& world) {
        const Object* place = world.Root().Find(Name());
        const auto* holder = place ? place->Get<Holder>() : nullptr;
        return holder ? &holder->service : nullptr;
    }

private:
    struct Holder : Component {
        explicit Holder(Service& found) : service(found) {}
        Service& service;
    };
    static std::string Name() { return std::string(KeyOf<Service>()->name); }

    Handle<Object> m_holder;
};

}
