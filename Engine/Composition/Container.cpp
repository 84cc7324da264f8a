#include "Engine/Composition/Container.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace Engine {

struct Container::Made {
    const Detail::Registration* registration;
    std::shared_ptr<void> object;
};

namespace {

const Detail::Contract* FindContract(const Detail::Registration& registration, TypeKey key) {
    const auto found = std::ranges::find(registration.contracts, key, &Detail::Contract::key);
    return found == registration.contracts.end() ? nullptr : &*found;
}

}

Container::Container(Container* parent) : m_parent(parent) {}

Container::~Container() {
    for (size_t i = 0; i < m_made.size(); ++i) {
        const auto* contract = FindContract(*m_made[i].registration, KeyOf<Activity>());
        if (contract) static_cast<Activity*>(contract->cast(m_made[i].object.get()))->Stop();
    }
    while (!m_made.empty()) {
        auto last = std::move(m_made.back().object);
        m_made.pop_back();
    }
}

Detail::Registration& Container::AddRegistration(Sharing sharing, std::function<std::shared_ptr<void>(Container&)> make) {
    m_registrations.push_back(std::make_unique<Detail::Registration>(sharing, std::move(make)));
    return *m_registrations.back();
}

void* Container::Object(const Detail::Registration& registration, Container& asked) {
    Container& owner = registration.sharing == Sharing::Single ? *this : asked;
    if (registration.sharing != Sharing::Transient) {
        const auto made = std::ranges::find(owner.m_made, &registration, &Made::registration);
        if (made != owner.m_made.end()) return made->object.get();
    }
    if (std::ranges::find(owner.m_making, &registration) != owner.m_making.end()) {
        throw std::logic_error("an object needs itself to be made");
    }
    owner.m_making.push_back(&registration);
    std::shared_ptr<void> object;
    try {
        object = registration.make(owner);
    } catch (...) {
        owner.m_making.pop_back();
        throw;
    }
    owner.m_making.pop_back();
    void* address = object.get();
    owner.m_made.push_back({&registration, std::move(object)});
    return address;
}

void* Container::Find(TypeKey key, bool required) {
    for (Container* container = this; container; container = container->m_parent) {
        for (auto i = container->m_registrations.rbegin(); i != container->m_registrations.rend(); ++i) {
            if (const auto* contract = FindContract(**i, key)) return contract->cast(container->Object(**i, *this));
        }
    }
    if (required) throw std::logic_error("nothing is registered as " + std::string(key->name));
    return nullptr;
}

void Container::FindAll(TypeKey key, Container& asked, const std::function<void(void*)>& found) {
    if (m_parent) m_parent->FindAll(key, asked, found);
    // By index: making an object may register nothing, but it may look up others here.
    for (size_t i = 0; i < m_registrations.size(); ++i) {
        const auto& registration = *m_registrations[i];
        if (const auto* contract = FindContract(registration, key)) found(contract->cast(Object(registration, asked)));
    }
}

std::pair<std::shared_ptr<void>, void* (*)(void*)> Container::MakeOwned(TypeKey key) {
    for (Container* container = this; container; container = container->m_parent) {
        for (auto i = container->m_registrations.rbegin(); i != container->m_registrations.rend(); ++i) {
            const auto* contract = FindContract(**i, key);
            if (!contract) continue;
            if ((*i)->sharing != Sharing::Transient) throw std::logic_error(std::string(key->name) + " is not transient");
            return {(*i)->make(*this), contract->cast};
        }
    }
    throw std::logic_error("nothing is registered as " + std::string(key->name));
}

void Container::Start() {
    for (size_t i = 0; i < m_registrations.size(); ++i) {
        const auto& registration = *m_registrations[i];
        if (const auto* contract = FindContract(registration, KeyOf<EntryPoint>())) {
            static_cast<EntryPoint*>(contract->cast(Object(registration, *this)))->Start();
        }
    }
}

}
