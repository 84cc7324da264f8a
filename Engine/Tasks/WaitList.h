#pragma once

#include <coroutine>
#include <utility>

namespace Engine {

// Coroutines that wait for the same thing, in the order in which they began to wait. Each entry is a `Place`, which is
// a member of the awaiter. Joining therefore allocates no memory, and an awaiter that is destroyed early removes its
// entry.
class WaitList {
public:
    class Place {
    public:
        Place() = default;
        Place(Place&& other) noexcept { (void)other; }  // only moved before it joins a list
        Place& operator=(Place&&) = delete;
        ~Place() { Leave(); }

        void Leave() {
            if (!m_next) return;
            m_previous->m_next = m_next;
            m_next->m_previous = m_previous;
            m_previous = m_next = nullptr;
        }

        std::coroutine_handle<> waiter;

    private:
        friend class WaitList;
        Place* m_previous = nullptr;
        Place* m_next = nullptr;
    };

    WaitList() { m_ends.m_previous = m_ends.m_next = &m_ends; }
    WaitList(const WaitList&) = delete;
    WaitList& operator=(const WaitList&) = delete;
    ~WaitList() {
        while (First()) First()->Leave();
        m_ends.m_previous = m_ends.m_next = nullptr;
    }

    Place* First() const { return m_ends.m_next == &m_ends ? nullptr : m_ends.m_next; }
    bool IsEmpty() const { return First() == nullptr; }

    void Join(Place& place) {
        place.m_previous = m_ends.m_previous;
        place.m_next = &m_ends;
        m_ends.m_previous->m_next = &place;
        m_ends.m_previous = &place;
    }

    void JoinAll(WaitList& other) {
        while (Place* place = other.First()) {
            place->Leave();
            Join(*place);
        }
    }

private:
    Place m_ends;
};

}
