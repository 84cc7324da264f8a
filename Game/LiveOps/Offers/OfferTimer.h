#pragma once

#include <map>

#include "Game/LiveOps/FeaturePart.h"
#include "Game/LiveOps/Offers/OfferShow.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"

namespace Game::LiveOps::inline Offers {

using Services::Offers::GameplayOfferNotifier;

// Counts down to the end of a show in the server's time.
class OfferTimer : protected FeaturePart {
public:
    OfferTimer(Engine::Container& services, GameplayOfferNotifier& notifier, std::string_view logPrefix);

    // Fired after the signal of the same name in the notifier.
    Engine::Signal<> TimerEnd;

    // The server's time. Empty while it is unknown.
    std::optional<UtcTime> CurrentTime() const { return m_serverTime.SyncedUtcTime(); }

    // Returns false if the show is over or the time is unknown. Does not stop earlier countdowns: while two are
    // running, the notifier's TimerTick fires twice every second.
    bool TryStartTimer(const OfferShow& show);
    void StopTimer();
    bool IsRunning() const { return !m_countdowns.empty(); }

    // The end of the show that was last passed to TryStartTimer.
    std::optional<UtcTime> EndShowTime() const { return m_endShowTime; }
    // The time that was left at the last tick, or when the countdown started. 0 when the countdown has ended. Negative
    // if the show was already over when TryStartTimer was called.
    float TimerSecondsLeft() const { return m_secondsLeft; }
    // Whether the show was already over when TryStartTimer was called.
    bool TimePassed() const { return m_secondsLeft < 0; }

private:
    void OnTimerTick();
    void OnTimerEnd();

    GameplayOfferNotifier& m_notifier;
    const std::string m_logPrefix;
    const Services::Time::IServerTimeProvider& m_serverTime = Get<Services::Time::IServerTimeProvider>();
    std::optional<UtcTime> m_endShowTime;
    float m_secondsLeft = 0;
    std::map<int, Services::Time::Timer> m_countdowns;
    int m_lastCountdown = 0;
};

}
