#pragma once

#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

#include "Engine/Composition/TypeKey.h"

namespace Engine {

class Container;

enum class Sharing : uint8_t {
    Single,     // one for the container it is registered in and all its child containers
    Scoped,     // one for each container that is asked for it
    Transient,  // a new one each time
};

// An object that begins its work when `Container::Start` is called. Entry points start in the order of registration.
class EntryPoint {
public:
    virtual ~EntryPoint() = default;
    virtual void Start() = 0;
};

// An object that keeps running by itself, such as the application's state machine. A container stops its activities
// before it destroys any object, because an activity may use objects that were created after it.
class Activity {
public:
    virtual ~Activity() = default;
    virtual void Stop() = 0;
};

namespace Detail {

struct Registration {
    size_t place;  // in the order of registration
    Sharing sharing;
    std::function<std::shared_ptr<void>(Container&)> make;
};

// A contract is a type under which a registered object can be found: its own class or a base class.
struct Contract {
    const Registration* registration;
    void* (*cast)(void* object);
};

// The registrations of each contract, in the order of registration.
class ContractIndex {
public:
    void Add(TypeKey key, Contract contract);
    const std::vector<Contract>& Of(TypeKey key) const;

private:
    std::unordered_map<TypeKey, std::vector<Contract>> m_contracts;
};

}

template <class T>
class Registered {
public:
    Registered(const Detail::Registration& registration, Detail::ContractIndex& index)
        : m_registration(registration), m_index(index) {}

    template <class... Contracts>
    Registered& As() {
        (Add<Contracts>(), ...);
        return *this;
    }

private:
    template <class C>
    void Add() {
        static_assert(std::is_base_of_v<C, T>);
        m_index.Add(KeyOf<C>(),
                    {&m_registration, [](void* object) -> void* { return static_cast<C*>(static_cast<T*>(object)); }});
    }

    const Detail::Registration& m_registration;
    Detail::ContractIndex& m_index;
};

// Creates and owns the objects of an application, or of a part of it. Objects are created when they are first
// requested, and destroyed in the reverse order. A child container also finds the objects of its parents.
//
//     container.Single<LoginService>([](Container& c) { return std::make_unique<LoginService>(c.Get<IHttp>()); })
//         .As<ILoginService>();
//
// An object is always found under its own type, and also under the contracts given to `As`.
class Container {
public:
    explicit Container(Container* parent = nullptr);
    Container(const Container&) = delete;
    Container& operator=(const Container&) = delete;
    ~Container();

    template <class T, class Factory>
    Registered<T> Add(Sharing sharing, Factory factory) {
        return Register<T>(sharing, [factory = std::move(factory)](Container& container) -> std::shared_ptr<void> {
            return std::shared_ptr<T>(factory(container));
        });
    }
    // The same for a plain function that returns a T as `void`. This is compiled much faster.
    template <class T>
    Registered<T> Add(Sharing sharing, std::shared_ptr<void> (*factory)(Container&)) {
        return Register<T>(sharing, factory);
    }
    template <class T, class Factory>
    Registered<T> Single(Factory factory) {
        return Add<T>(Sharing::Single, std::move(factory));
    }
    template <class T, class Factory>
    Registered<T> Scoped(Factory factory) {
        return Add<T>(Sharing::Scoped, std::move(factory));
    }
    template <class T, class Factory>
    Registered<T> Transient(Factory factory) {
        return Add<T>(Sharing::Transient, std::move(factory));
    }

    // The object must outlive the container.
    template <class T>
    Registered<T> Instance(T& object) {
        return Register<T>(Sharing::Single, [&object](Container&) { return std::shared_ptr<void>(&object, [](void*) {}); });
    }

    // The object that was last registered under a contract. If this container has none, its parents are searched, the
    // nearest first. Throws std::logic_error if there is none.
    template <class C>
    C& Get() {
        return *static_cast<C*>(Find(KeyOf<C>(), true));
    }

    template <class C>
    C* Try() {
        return static_cast<C*>(Find(KeyOf<C>(), false));
    }

    // A new object of a transient registration, owned by the caller. Objects that `Get` creates belong to the container.
    template <class C>
    std::shared_ptr<C> Make() {
        auto [object, contract] = MakeOwned(KeyOf<C>());
        auto* address = static_cast<C*>(contract(object.get()));
        return std::shared_ptr<C>(std::move(object), address);
    }

    // Every object registered under a contract, in the order of registration. Objects of parent containers come first.
    template <class C>
    std::vector<C*> All() {
        std::vector<C*> objects;
        FindAll(KeyOf<C>(), *this, [&](void* object) { objects.push_back(static_cast<C*>(object)); });
        return objects;
    }

    // Starts the entry points that are registered in this container.
    void Start();

private:
    struct Made;

    template <class T, class Make>
    Registered<T> Register(Sharing sharing, Make make) {
        const auto& registration = AddRegistration(sharing, std::move(make));
        m_index.Add(KeyOf<T>(), {&registration, [](void* object) { return object; }});
        return Registered<T>(registration, m_index);
    }

    const Detail::Registration& AddRegistration(Sharing sharing, std::function<std::shared_ptr<void>(Container&)> make);
    void* Find(TypeKey key, bool required);
    void FindAll(TypeKey key, Container& asked, const std::function<void(void*)>& found);
    std::pair<std::shared_ptr<void>, void* (*)(void*)> MakeOwned(TypeKey key);
    void* Object(const Detail::Registration& registration, Container& asked);

    Container* m_parent;
    std::vector<std::unique_ptr<Detail::Registration>> m_registrations;
    Detail::ContractIndex m_index;
    std::vector<Made> m_made;
    std::unordered_map<const Detail::Registration*, void*> m_shared;
    std::vector<Activity*> m_activities;
    std::vector<const Detail::Registration*> m_making;
};

}
