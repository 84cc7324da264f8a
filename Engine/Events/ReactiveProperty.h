#pragma once

#include <stdexcept>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/ErrorReporter.h"

namespace Engine {

class ReactivePropertyReentrancyException : public std::logic_error {
public:
    ReactivePropertyReentrancyException()
        : std::logic_error(
              "ReactiveProperty<T>: re-entrant Value set is not supported. A handler must not mutate the property "
              "it is subscribed to.") {}
};

// Each subscriber is called with the value when it subscribes and after each change.
template <class T>
class ReactiveProperty {
public:
    using Comparer = std::function<bool(const T&, const T&)>;

    explicit ReactiveProperty(const ErrorReporter& errors, T value = {}, Comparer equals = std::equal_to<T>())
        : m_errors(errors), m_value(std::move(value)), m_equals(std::move(equals)) {}

    const T& Value() const { return m_value; }

    void SetValue(T value) {
        if (m_changed.IsFiring()) throw ReactivePropertyReentrancyException();
        if (m_equals(m_value, value)) return;
        m_value = std::move(value);
        m_changed.Fire(m_value);
    }

    Subscription Subscribe(std::function<void(const T&)> onValueChanged) const {
        if (!onValueChanged) throw std::invalid_argument("onValueChanged is empty");
        auto subscription = m_changed.Subscribe([&errors = m_errors, onValueChanged](const T& value) {
            try {
                onValueChanged(value);
            } catch (const ReactivePropertyReentrancyException&) {
                throw;
            } catch (...) {
                errors.Report(std::current_exception());
            }
        });
        m_errors.Guard([&] { onValueChanged(m_value); });
        return subscription;
    }

private:
    const ErrorReporter& m_errors;
    T m_value;
    Comparer m_equals;
    mutable Signal<T> m_changed;
};

template <class T>
using IReadOnlyReactiveProperty = const ReactiveProperty<T>;

}
