#pragma once

#include <string_view>
#include <type_traits>

namespace Engine {

// Identifies a type without run-time type information.
struct TypeIdentity {
    // Without namespaces: "MenuState".
    std::string_view name;
};
using TypeKey = const TypeIdentity*;

namespace Detail {

template <class T>
constexpr std::string_view NameOfType() {
    // Ends with "[T = Game::States::MenuState]".
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(name.rfind("T = ") + 4);
    name.remove_suffix(1);
    const size_t scope = name.substr(0, name.find('<')).rfind("::");
    return scope == std::string_view::npos ? name : name.substr(scope + 2);
}

template <class T>
inline constexpr TypeIdentity IdentityOf{NameOfType<T>()};

}

template <class T>
constexpr TypeKey KeyOf() {
    return &Detail::IdentityOf<std::remove_cv_t<T>>;
}

}
