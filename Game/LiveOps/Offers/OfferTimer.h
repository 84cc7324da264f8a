#pragma once

#include <map>

#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"

namespace Game::LiveOps::inline Offers {

using Services::Offers::GameplayOfferNotifier;

// Tells everybody who shows an offer how much of its time is left, second by second, by the server's clock.
class OfferTimer : protected FeaturePart {
public:
    // The log begins its lines with `logPrefix`, such as "[StarterOfferService] ".
    OfferTimer(Engine::Container& services, GameplayOfferNotifier& notifier, std::string_view logPrefix);
    virtual ~OfferTimer() = default;

    // After that of the notifier.
    Engine::Signal<> TimerEnd;

    // None until the server has been heard.
    std::optional<UtcTime> CurrentTime() const { return m_serverTime.SyncedUtcTime(); }
    // In whole seconds. -1 while the time is not known, and more than any duration if `start` is never.
    int32_t SecondsSince(StoredTime start) const;

    // Begins a countdown, unless the time is over or not known. One that runs goes on beside it: whoever hears of ticks and the
    // end hears them more than once.
    virtual bool StartTimer(StoredTime start, double durationSeconds);
    void StopTimer();
    bool IsRunning() const { return !m_countdowns.empty(); }

    // Of the countdown that was started last, if any was.
    std::optional<UtcTime> EndShowTime() const { return m_endShowTime; }
    // As it was at the last tick.
    float TimerSecondsLeft() const { return m_secondsLeft; }
    bool TimePassed() const { return m_secondsLeft < 0; }

protected:
    GameplayOfferNotifier& m_notifier;

private:
    void OnTimerTick();
    void OnTimerEnd();

    const std::string m_logPrefix;
    const Services::Time::IServerTimeProvider& m_serverTime = Get<Services::Time::IServerTimeProvider>();
    std::optional<UtcTime> m_endShowTime;
    float m_secondsLeft = 0;
    std::map<int, Services::Time::Timer> m_countdowns;
    int m_lastCountdown = 0;
};

}
