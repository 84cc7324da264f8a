#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace Platform {

using EventParameter = std::pair<std::string, std::variant<int64_t, double, std::string>>;

struct SentEvent {
    std::string name;
    std::vector<EventParameter> parameters;
    bool operator==(const SentEvent&) const = default;
};

// The latest events that a stand-in has received, for tests and debugging.
class SentEvents {
public:
    SentEvent& Add(std::string name) {
        if (m_events.size() == MostKept) m_events.pop_front();
        return m_events.emplace_back(SentEvent{std::move(name), {}});
    }
    const std::deque<SentEvent>& All() const { return m_events; }

private:
    static constexpr size_t MostKept = 500;
    std::deque<SentEvent> m_events;
};

}
