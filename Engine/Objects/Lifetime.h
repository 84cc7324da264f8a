#pragma once

#include "Engine/Objects/Link.h"

namespace Engine {

// Notifies animations and other dependent work when their owner becomes inactive or ends.
//
// The owner calls `End` before its own destruction begins, because notified code may still use the owner.
class Lifetime {
public:
    enum class Until { Inactive, Ended };

    // Something that depends on a lifetime. It is notified once and is then no longer tied.
    class Tie : private Link {
    public:
        virtual ~Tie() = default;

        // `lifetime` must not have ended. Replaces an earlier tie.
        void TieTo(Lifetime& lifetime, Until until);
        void Untie() { Unlink(); }

    private:
        friend Lifetime;
        virtual void OnOver(Until which) = 0;
    };

    Lifetime() = default;
    Lifetime(const Lifetime&) = delete;
    Lifetime& operator=(const Lifetime&) = delete;
    ~Lifetime();

    bool IsActive() const { return m_active && !m_ended; }
    bool HasEnded() const { return m_ended; }

    void SetActive(bool active);

    void End();

private:
    // Ties that are being notified. A notified tie may itself end or destroy the lifetime. The nested call of `End`
    // then notifies the remaining ties, so the outer call finds none left.
    struct Notification {
        Link ties;
        Notification* outer;
        bool gone = false;
    };

    // Returns false if the lifetime was destroyed by one of the ties.
    bool Notify(Link& ties, Until which);

    Link m_untilInactive;
    Link m_untilEnded;
    Notification* m_notification = nullptr;
    bool m_active = true;
    bool m_ended = false;
};

}
