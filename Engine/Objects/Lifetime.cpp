#include "Engine/Objects/Lifetime.h"

#include <cassert>

namespace Engine {

void Lifetime::Tie::TieTo(Lifetime& lifetime, Until until) {
    assert(!lifetime.m_ended && "cannot tie anything to a lifetime that has ended");
    PutBefore(until == Until::Inactive ? lifetime.m_untilInactive : lifetime.m_untilEnded);
}

Lifetime::~Lifetime() {
    End();
    for (Telling* telling = m_telling; telling; telling = telling->outer) telling->gone = true;
}

void Lifetime::SetActive(bool active) {
    if (active == m_active) return;
    m_active = active;
    if (!active) Tell(m_untilInactive, Until::Inactive);
}

void Lifetime::End() {
    m_active = false;
    m_ended = true;
    for (Telling* telling = m_telling; telling; telling = telling->outer) {
        if (!Tell(telling->ties, Until::Ended)) return;
    }
    if (Tell(m_untilInactive, Until::Ended)) Tell(m_untilEnded, Until::Ended);
}

bool Lifetime::Tell(Link& ties, Until which) {
    if (ties.IsAlone()) return true;
    Telling telling{.ties = {}, .outer = m_telling};
    telling.ties.TakeAll(ties);
    m_telling = &telling;
    while (!telling.ties.IsAlone()) {
        auto& tie = static_cast<Tie&>(*telling.ties.Next());
        tie.Untie();
        tie.OnOver(which);
    }
    if (telling.gone) return false;
    m_telling = telling.outer;
    return true;
}

}
