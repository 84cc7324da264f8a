#pragma once

#include <memory>
#include <type_traits>

namespace Engine {

class HandleTarget {
public:
    HandleTarget(const HandleTarget&) = delete;
    HandleTarget& operator=(const HandleTarget&) = delete;

    // A flag that turns false when the object is destroyed.
    const std::shared_ptr<const bool>& Life() const { return m_life; }
    bool IsAlive() const { return *m_life; }

protected:
    HandleTarget() : m_life(std::make_shared<bool>(true)) {}
    ~HandleTarget() { InvalidateHandles(); }

    // Called as soon as the object is destroyed, although its memory may be kept until the end of the frame.
    void InvalidateHandles() { *std::const_pointer_cast<bool>(m_life) = false; }

private:
    std::shared_ptr<const bool> m_life;
};

// A reference to an object or component with another owner. It becomes null when the object is destroyed.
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

    T* Get() const { return m_life && *m_life ? m_object : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const Handle& other) const { return Get() == other.Get(); }

    // Identifies the object, also after it was destroyed: all its handles return the same value. No other object gets
    // this value while one of the handles exists.
    const void* Identity() const { return m_life.get(); }

private:
    T* m_object = nullptr;
    std::shared_ptr<const bool> m_life;
};

}
