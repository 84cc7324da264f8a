#pragma once

#include <string>

namespace Velmora::States {

// Identifies a state for code that doesn't know its type.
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
