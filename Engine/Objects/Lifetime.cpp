#include "Engine/Objects/Lifetime.h"

#include <cassert>

namespace Engine {

void Lifetime::Tie::TieTo(Lifetime& lifetime, Until until) {
    assert(!lifetime.m_ended && "cannot tie anything to a lifetime that has ended");
    InsertBefore(until == Until::Inactive ? lifetime.m_untilInactive : lifetime.m_untilEnded);
}

Lifetime::~Lifetime() {
    End();
    for (Notification* notification = m_notification; notification; notification = notification->outer)
        notification->gone = true;
}

void Lifetime::SetActive(bool active) {
    if (active == m_active) return;
    m_active = active;
    if (!active) Notify(m_untilInactive, Until::Inactive);
}

void Lifetime::End() {
    m_active = false;
    m_ended = true;
    for (Notification* notification = m_notification; notification; notification = notification->outer) {
        if (!Notify(notification->ties, Until::Ended)) return;
    }
    if (Notify(m_untilInactive, Until::Ended)) Notify(m_untilEnded, Until::Ended);
}

bool Lifetime::Notify(Link& ties, Until which) {
    if (ties.IsAlone()) return true;
    Notification notification{.ties = {}, .outer = m_notification};
    notification.ties.TakeAll(ties);
    m_notification = &notification;
    while (!notification.ties.IsAlone()) {
        auto& tie = static_cast<Tie&>(*notification.ties.Next());
        tie.Untie();
        tie.OnOver(which);
    }
    if (notification.gone) return false;
    m_notification = notification.outer;
    return true;
}

}
