#pragma once

#include <memory>

#include "Engine/Composition/TypeKey.h"
#include "Modules/Memory/MemoryContext.h"

namespace Velmora::Windows {

// The data that a window is opened with: a struct of any type. If the struct names its base class as `Base`, it can
// also open windows that expect the base class.
class AnyPayload {
public:
    AnyPayload() = default;
    AnyPayload(std::nullptr_t) {}
    template <class T>
        requires(!std::is_same_v<T, AnyPayload> && !std::is_same_v<T, std::nullptr_t> &&
                 !std::is_convertible_v<T, Memory::MemoryContext>)
    AnyPayload(T payload)
        : m_payload(std::make_shared<T>(std::move(payload))), m_type(Engine::KeyOf<T>()), m_find(&Find<T>) {}

    explicit operator bool() const { return m_payload != nullptr; }
    std::string_view TypeName() const { return m_type ? m_type->name : "nothing"; }

    template <class T>
    std::shared_ptr<T> As() const {
        void* found = m_payload ? m_find(m_payload.get(), Engine::KeyOf<T>()) : nullptr;
        return found ? std::shared_ptr<T>(m_payload, static_cast<T*>(found)) : nullptr;
    }

private:
    template <class T>
    static void* Find(void* payload, Engine::TypeKey type) {
        if (type == Engine::KeyOf<T>()) return payload;
        if constexpr (requires { typename T::Base; }) {
            return Find<typename T::Base>(static_cast<typename T::Base*>(static_cast<T*>(payload)), type);
        }
        return nullptr;
    }

    std::shared_ptr<void> m_payload;
    Engine::TypeKey m_type = nullptr;
    void* (*m_find)(void*, Engine::TypeKey) = nullptr;
};

}
