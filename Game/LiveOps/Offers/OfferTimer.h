#pragma once

#include <map>

#include "Game/LiveOps/FeaturePart.h"
#include "Game/LiveOps/Offers/OfferShow.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"

namespace Game::LiveOps::inline Offers {

using Services::Offers::GameplayOfferNotifier;

// Counts down to the end of a show by the server's clock, and fires the timer signals of the notifier every second.
class OfferTimer : protected FeaturePart {
public:
    // `logPrefix` begins the timer's log lines: "[StarterOfferService] ".
    OfferTimer(Engine::Container& services, GameplayOfferNotifier& notifier, std::string_view logPrefix);

    // Fires after the signal of the same name in the notifier.
    Engine::Signal<> TimerEnd;

    // None until the server's time has arrived.
    std::optional<UtcTime> CurrentTime() const { return m_serverTime.SyncedUtcTime(); }

    // Starts a countdown. False if the show is over or the time is not known. A running countdown is not stopped: both fire
    // their ticks and their end.
    bool TryStartTimer(const OfferShow& show);
    void StopTimer();
    bool IsRunning() const { return !m_countdowns.empty(); }

    // End of the show that was last given to TryStartTimer.
    std::optional<UtcTime> EndShowTime() const { return m_endShowTime; }
    // At the last tick.
    float TimerSecondsLeft() const { return m_secondsLeft; }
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
