#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Clock.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Player/Lives/ILivesState.h"

namespace Game::Services::Lives {

// The player's lives, for all who show, spend or sell them. A lost level costs one; they come back with time, for coins and
// for watching advertisements; and for a while there can be infinitely many.
class ILivesService : public ILivesState {
public:
    Engine::Signal<> OnLifeRestored;
    Engine::Signal<> OnLifeSpent;
    Engine::Signal<> OnInfiniteLivesApplied;
    Engine::Signal<> OnInfiniteLivesFinished;
    // Today's purchases count from 0 again.
    Engine::Signal<> OnLimitsReset;

    virtual int32_t CurrentLives() const = 0;
    virtual bool AreLivesFull() const = 0;
    virtual bool HasInfinityLives() const = 0;
    virtual Engine::UtcTime GetUtcTimeAtFullLivesRestored() const = 0;

    // False if there was none. Infinite lives stay as they are. See LivesSpendProvider for levels that were lost.
    virtual bool TrySpendLife() = 0;
    virtual void AddInfiniteLivesFor(int32_t durationInSeconds) = 0;

    virtual bool LifeRestoreByCurrencyEnable() const = 0;
    // Of the next life today; 0 if none is sold for coins.
    virtual int32_t GetPurchaseByCurrencyPrice() const = 0;
    // False if all lives are there, or the coins are not. `inGame`: from within a level.
    virtual bool TryPurchaseLife(bool inGame) = 0;

    virtual bool LifeRestoreByAdsEnable() const = 0;
    // Shows an advertisement. False if none was watched to its end, or none is allowed. Whoever asks may go meanwhile.
    virtual Engine::Task<bool> TakeLifeByAdsAsync() = 0;
    virtual bool HasAdsRestoreLimit() = 0;
    virtual int32_t MaxAdsPurchasingLimit() = 0;
    virtual int32_t CurrentAdsUsedInDayAmount() = 0;
    int32_t AdsLeftInDayAmount() { return MaxAdsPurchasingLimit() - CurrentAdsUsedInDayAmount(); }

    // What stands at the foot of the lives' windows: a banner with an offer, or one with an advertisement.
    virtual bool OfferBannersAvailable() const = 0;
    bool IsAdsBannerAllowed() const { return m_isAdsBannerAllowed; }
    void SetAdsBannerAllowed(bool isAllowed) { m_isAdsBannerAllowed = isAllowed; }

private:
    bool m_isAdsBannerAllowed = true;
};

// How long until the next life comes back.
class ILimitLifeTimeLeftProvider {
public:
    virtual ~ILimitLifeTimeLeftProvider() = default;
    // Every second while one is on its way, and when that begins or ends.
    Engine::Signal<> OnTimerChanged;
    virtual float SecondsUntilRestoreNextLife() const = 0;
};

// A level that was lost costs one life, however many windows say so. Who spends it asks here first, and takes the mark away.
class LivesSpendProvider {
public:
    bool CanSpentLife() const { return m_canSpend; }
    // The player tries again, or leaves: the next loss counts.
    void MarkLifeCanBeSpent() { m_canSpend = true; }
    void RemoveMarkLifeCanBeSpent() { m_canSpend = false; }

private:
    bool m_canSpend = true;
};

}
