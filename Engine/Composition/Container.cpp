#include "Engine/Composition/Container.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace Engine {

struct Container::Made {
    const Detail::Registration* registration;
    std::shared_ptr<void> object;
};

void Detail::ContractIndex::Add(TypeKey key, Contract contract) {
    auto& contracts = m_contracts[key];
    const auto place = [](const Contract& other) { return other.registration->place; };
    const auto next = std::ranges::lower_bound(contracts, place(contract), {}, place);
    // A contract that is named twice for one registration is only added once.
    if (next == contracts.end() || next->registration != contract.registration) contracts.insert(next, contract);
}

const std::vector<Detail::Contract>& Detail::ContractIndex::Of(TypeKey key) const {
    static const std::vector<Contract> none;
    const auto found = m_contracts.find(key);
    return found == m_contracts.end() ? none : found->second;
}

Container::Container(Container* parent) : m_parent(parent) {}

Container::~Container() {
    for (size_t i = 0; i < m_activities.size(); ++i) m_activities[i]->Stop();
    while (!m_made.empty()) {
        const Made last = std::move(m_made.back());
        m_made.pop_back();
        m_shared.erase(last.registration);
    }
}

const Detail::Registration& Container::AddRegistration(Sharing sharing,
                                                       std::function<std::shared_ptr<void>(Container&)> make) {
    m_registrations.push_back(std::make_unique<Detail::Registration>(m_registrations.size(), sharing, std::move(make)));
    return *m_registrations.back();
}

void* Container::Object(const Detail::Registration& registration, Container& asked) {
    Container& owner = registration.sharing == Sharing::Single ? *this : asked;
    if (const auto made = owner.m_shared.find(&registration); made != owner.m_shared.end()) return made->second;
    if (std::ranges::find(owner.m_making, &registration) != owner.m_making.end()) {
        throw std::logic_error("circular dependency: an object needs itself in its constructor");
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
    if (registration.sharing != Sharing::Transient) owner.m_shared[&registration] = address;
    for (const auto& activity : m_index.Of(KeyOf<Activity>())) {
        if (activity.registration == &registration) {
            owner.m_activities.push_back(static_cast<Activity*>(activity.cast(address)));
        }
    }
    return address;
}

void* Container::Find(TypeKey key, bool required) {
    for (Container* container = this; container; container = container->m_parent) {
        const auto& contracts = container->m_index.Of(key);
        if (contracts.empty()) continue;
        const auto last = contracts.back();
        return last.cast(container->Object(*last.registration, *this));
    }
    if (required) throw std::logic_error("nothing is registered as " + std::string(key->name));
    return nullptr;
}

void Container::FindAll(TypeKey key, Container& asked, const std::function<void(void*)>& found) {
    if (m_parent) m_parent->FindAll(key, asked, found);
    const auto& contracts = m_index.Of(key);
    // By index, because creating an object may register further contracts.
    for (size_t i = 0; i < contracts.size(); ++i) {
        const auto contract = contracts[i];
        found(contract.cast(Object(*contract.registration, asked)));
    }
}

std::pair<std::shared_ptr<void>, void* (*)(void*)> Container::MakeOwned(TypeKey key) {
    for (Container* container = this; container; container = container->m_parent) {
        const auto& contracts = container->m_index.Of(key);
        if (contracts.empty()) continue;
        const auto last = contracts.back();
        if (last.registration->sharing != Sharing::Transient) {
            throw std::logic_error(std::string(key->name) + " is not transient");
        }
        return {last.registration->make(*this), last.cast};
    }
    throw std::logic_error("nothing is registered as " + std::string(key->name));
}

void Container::Start() {
    const auto& contracts = m_index.Of(KeyOf<EntryPoint>());
    for (size_t i = 0; i < contracts.size(); ++i) {
        const auto contract = contracts[i];
        static_cast<EntryPoint*>(contract.cast(Object(*contract.registration, *this)))->Start();
    }
}

}
