#pragma once

namespace Engine {

// An element of a doubly linked list. The list itself is also a Link: every iteration starts and ends at it.
class Link {
public:
    Link() = default;
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;
    ~Link() { Unlink(); }

    Link* Next() const { return m_next; }
    Link* Previous() const { return m_previous; }
    bool IsAlone() const { return m_next == this; }

    // If `other` is the list itself, this becomes the last element.
    void InsertBefore(Link& other) {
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

    // Moves all elements of the list `other` into this list, which must be empty.
    void TakeAll(Link& other) {
        if (other.IsAlone()) return;
        InsertBefore(other);
        other.Unlink();
    }

private:
    Link* m_previous = this;
    Link* m_next = this;
};

}
