#pragma once

#include <stdexcept>
#include <string>

namespace Velmora::Login {

class AuthAdapterId {
public:
    AuthAdapterId() = default;
    explicit AuthAdapterId(std::string id) : m_id(std::move(id)) {
        if (IsBlank(m_id)) throw std::invalid_argument("AuthAdapterId cannot be empty");
    }

    const std::string& Id() const { return m_id; }
    bool operator==(const AuthAdapterId&) const = default;

    static bool IsBlank(const std::string& id) { return id.find_first_not_of(" \t\r\n\f\v") == std::string::npos; }

private:
    std::string m_id;
};

inline const AuthAdapterId AnonymousAdapterId("anonymous");
inline const AuthAdapterId GoogleAdapterId("google");
inline const AuthAdapterId FacebookAdapterId("facebook");
inline const AuthAdapterId AppleAdapterId("apple");

}
