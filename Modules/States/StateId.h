#pragma once

#include <string>

namespace Velmora::States {

// Names a state for those who speak of it without knowing its type.
class StateId {
public:
    StateId() = default;
    explicit StateId(std::string id) : m_id(std::move(id)) {}

    const std::string& Id() const { return m_id; }
    const std::string& ToString() const { return m_id; }
    operator const std::string&() const { return m_id; }
    bool operator==(const StateId&) const = default;

private:
    std::string m_id;
};

}
