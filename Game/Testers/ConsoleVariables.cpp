/*
 * Lists each variable in its owner, restores kept values while they are constructed, and converts
 * between values and text. Write parses, stores, saves and then announces a value, in this order,
 * so that subscribers of `changed` find the new value in place.
 */
#include "Game/Testers/ConsoleVariables.h"

#include <charconv>

namespace Game::Testers {

ConsoleVariable::ConsoleVariable(ConsoleVariables& all, const char* name, Persistent kept)
    : m_preferences(all.m_preferences), m_name(name), m_kept(kept) {
    all.m_all.push_back(this);
}

ConsoleVariables::ConsoleVariables(Engine::Container& services)
    : m_preferences(services.Get<Engine::Files::Preferences>()) {}

template <class T>
Variable<T>::Variable(ConsoleVariables& all, const char* name, T value, Persistent kept)
    : ConsoleVariable(all, name, kept), m_value(std::move(value)) {
    if (m_kept == Persistent::No || !m_preferences.Has(Key())) return;
    // The default stays if the saved text cannot be parsed.
    if (auto last = Read(m_preferences.GetText(Key()))) m_value = std::move(*last);
}

template <class T>
std::optional<T> Variable<T>::Read(const std::string& text) {
    if constexpr (std::is_same_v<T, std::string>) {
        return text;
    } else {
        T value = 0;
        const char* const end = text.data() + text.size();
        const auto read = std::from_chars(text.data(), end, value);
        // The number must fill the whole text and fit the type: "12a" stops before the end, while
        // "" and "99999999999" give an error.
        return read.ec == std::errc() && read.ptr == end ? std::optional(value) : std::nullopt;
    }
}

template <class T>
std::string Variable<T>::Text() const {
    if constexpr (std::is_same_v<T, std::string>) {
        return m_value;
    } else {
        return std::to_string(m_value);
    }
}

template <class T>
void Variable<T>::Write(const std::string& text) {
    auto value = Read(text);
    if (!value) return;
    m_value = std::move(*value);
    if (m_kept == Persistent::Yes) {
        m_preferences.SetText(Key(), text);
        m_preferences.Save();
    }
    changed.Fire(m_value);
}

// The bodies of the template are in this file, so another type needs a line here too.
template class Variable<int32_t>;
template class Variable<std::string>;

}
