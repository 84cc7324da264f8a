#pragma once

#include <memory>
#include <type_traits>

namespace Engine {

// The base of what can be gone while others still refer to it.
class Mortal {
public:
    Mortal(const Mortal&) = delete;
    Mortal& operator=(const Mortal&) = delete;

    // Turns false when the object ends. Whoever keeps this may ask after the object is gone.
    const std::shared_ptr<const bool>& Life() const { return m_life; }
    bool IsAlive() const { return *m_life; }

protected:
    Mortal() : m_life(std::make_shared<bool>(true)) {}
    ~Mortal() { EndLife(); }

    // From here on every handle says that the object is gone, though it may lie around until the end of the frame.
    void EndLife() { *std::const_pointer_cast<bool>(m_life) = false; }

private:
    std::shared_ptr<const bool> m_life;
};

// Refers to an object or a component that somebody else owns, and knows when it is gone.
template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* object) : m_object(object) {
        if (object) m_life = object->Life();
    }
    Handle(T& object) : Handle(&object) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Handle(const Handle<U>& other) : Handle(static_cast<T*>(other.Get())) {}

    // Null when there is none or it is gone.
    T* Get() const { return m_life && *m_life ? m_object : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const Handle& other) const { return Get() == other.Get(); }

    // The same for all handles of one object, also when it is gone. Another one never has it while any of them is kept.
    const void* Identity() const { return m_life.get(); }

private:
    T* m_object = nullptr;
    std::shared_ptr<const bool> m_life;
};

}
