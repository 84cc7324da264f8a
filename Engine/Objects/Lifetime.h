#pragma once

#include "Engine/Objects/Link.h"

namespace Engine {

// How long something lives, and whether it is active meanwhile, for whatever must not outlast it. Every object has one; a
// class that is no object and moves things holds one as its last member.
//
// The owner reports the ends itself, while it still stands in full: those who hear of them may look at it one last time.
class Lifetime {
public:
    enum class Until { Inactive, Ended };

    // One thing that depends on a lifetime. It hears of the end once and is free again then.
    class Tie : private Link {
    public:
        virtual ~Tie() = default;

        // Ties to a lifetime that has not ended; an earlier tie is given up.
        void TieTo(Lifetime& lifetime, Until until);
        void Untie() { Unlink(); }
        bool IsTied() const { return !IsAlone(); }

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

    // Becoming inactive tells everything that is tied until then.
    void SetActive(bool active);

    // Tells everything that is still tied. What is tied from now on is refused.
    void End();

private:
    // Ties taken out of their list to be told. Those who are told may end or even destroy the lifetime: the rest is told
    // then, before it goes, and nothing is left for the telling that was under way.
    struct Telling {
        Link ties;
        Telling* outer;
        bool gone = false;
    };

    // False when the lifetime is gone afterwards.
    bool Tell(Link& ties, Until which);

    Link m_untilInactive;
    Link m_untilEnded;
    Telling* m_telling = nullptr;
    bool m_active = true;
    bool m_ended = false;
};

}
