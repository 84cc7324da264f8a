#pragma once

#include <stdexcept>
#include <utility>
#include <vector>

namespace Game::Core::inline Collections {

// Event queue between the systems of a level. In each pass, every system runs once and reads the events of the previous
// pass, while Add writes to a second buffer.
template <typename TType, typename TData>
class SwapEventQueue {
public:
    struct EventContainer {
        TType event{};
        TData payload{};
    };

    void Add(TType event, const TData& payload = {}) {
        m_toFill.events[m_toFill.count++] = {event, payload};
        if (m_toFill.count == static_cast<int>(m_toFill.events.size())) {
            m_toFill.events.resize(m_toFill.events.size() * 2);
        }
    }

    // The events to be read in this pass.
    int Count() const { return m_toProcess.count; }
    bool IsEmpty() const { return m_toProcess.count == 0; }
    const EventContainer& operator[](int i) const {
        if (i < 0 || i >= m_toProcess.count) {
            throw std::out_of_range("no such event in this pass");
        }
        return m_toProcess.events[i];
    }
    const EventContainer* begin() const { return m_toProcess.events.data(); }
    const EventContainer* end() const { return m_toProcess.events.data() + m_toProcess.count; }

    // Only the code that runs the systems may call this.
    void CleanSwap() {
        if (m_toFill.count > 0) {
            std::swap(m_toProcess, m_toFill);
            m_toFill.count = 0;
        } else {
            m_toProcess.count = 0;
        }
    }

    void Clear() {
        m_toProcess.count = 0;
        m_toFill.count = 0;
    }

private:
    struct Buffer {
        std::vector<EventContainer> events = std::vector<EventContainer>(16);
        int count = 0;
    };

    Buffer m_toProcess;
    Buffer m_toFill;
};

}
