#pragma once

namespace Engine {

// A place in a ring: things that hang themselves into a list, and take themselves out of it, without memory of its
// own. The list is a link too, the one that every walk starts from and ends at.
class Link {
public:
    Link() = default;
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;
    ~Link() { Unlink(); }

    Link* Next() const { return m_next; }
    Link* Previous() const { return m_previous; }
    bool IsAlone() const { return m_next == this; }

    // Comes to stand before `other`, which is the end of the list when `other` is the list.
    void PutBefore(Link& other) {
        Unlink();
        m_previous = other.m_previous;
        m_next = &other;
        m_previous->m_next = this;
        m_next->m_previous = this;
    }

    void Unlink() {
        m_previous->m_next = m_next;
        m_next->m_previous = m_previous;
        m_previous = m_next = this;
    }

    // Takes over everything that stands in the list `other`.
    void TakeAll(Link& other) {
        if (other.IsAlone()) return;
        PutBefore(other);
        other.Unlink();
    }

private:
    Link* m_previous = this;
    Link* m_next = this;
};

}
