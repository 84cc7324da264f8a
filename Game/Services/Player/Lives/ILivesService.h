#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Clock.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Player/Lives/ILivesState.h"

namespace Game::Services::Lives {

class ILivesService : public ILivesState {
public:
    Engine::Signal<> OnLifeRestored;
    Engine::Signal<> OnLifeSpent;
    Engine::Signal<> OnInfiniteLivesApplied;
    Engine::Signal<> OnInfiniteLivesFinished;
    // The daily limits for buying lives have been reset.
    Engine::Signal<> OnLimitsReset;

    virtual int32_t CurrentLives() const = 0;
    virtual bool AreLivesFull() const = 0;
    virtual bool HasInfinityLives() const = 0;
    virtual Engine::UtcTime GetUtcTimeAtFullLivesRestored() const = 0;

    // While lives are infinite, takes nothing and returns true. For lost levels, check LivesSpendProvider first.
    virtual bool TrySpendLife() = 0;
    virtual void AddInfiniteLivesFor(int32_t durationInSeconds) = 0;

    virtual bool LifeRestoreByCurrencyEnable() const = 0;
    // Returns 0 if lives are not sold for coins.
    virtual int32_t GetPurchaseByCurrencyPrice() const = 0;
    // Returns false if lives are full or not sold for coins, or if the player cannot pay. `inGame` is for analytics: it
    // tells whether the player is in a level.
    virtual bool TryPurchaseLife(bool inGame) = 0;

    virtual bool LifeRestoreByAdsEnable() const = 0;
    // Returns false if lives are full, if no ad is allowed or ready, or if the player did not watch it to the end. The
    // life is added even if the caller is destroyed during the ad.
    virtual Engine::Task<bool> TakeLifeByAdsAsync() = 0;
    virtual bool HasAdsRestoreLimit() = 0;
    virtual int32_t MaxAdsPurchasingLimit() = 0;
    virtual int32_t CurrentAdsUsedInDayAmount() = 0;
    int32_t AdsLeftInDayAmount() { return MaxAdsPurchasingLimit() - CurrentAdsUsedInDayAmount(); }

    // Whether the windows about lives may show an offer at the bottom.
    virtual bool OfferBannersAvailable() const = 0;
    // Whether a level may show the ad banner. False while a window about lives shows an offer in its place.
    bool IsAdsBannerAllowed() const { return m_isAdsBannerAllowed; }
    void SetAdsBannerAllowed(bool isAllowed) { m_isAdsBannerAllowed = isAllowed; }

private:
    bool m_isAdsBannerAllowed = true;
};

class ILimitLifeTimeLeftProvider {
public:
    virtual ~ILimitLifeTimeLeftProvider() = default;
    // Fires every second during the countdown to the next life, and when the countdown starts or ends.
    Engine::Signal<> OnTimerChanged;
    virtual float SecondsUntilRestoreNextLife() const = 0;
};

// Ensures that a lost level costs only one life, even if several windows try to spend it. Check CanSpentLife before
// spending a life, and call RemoveMarkLifeCanBeSpent afterwards.
class LivesSpendProvider {
public:
    bool CanSpentLife() const { return m_canSpend; }
    // Call when the player starts again or leaves, so that the next lost level costs a life.
    void MarkLifeCanBeSpent() { m_canSpend = true; }
    void RemoveMarkLifeCanBeSpent() { m_canSpend = false; }

private:
    bool m_canSpend = true;
};

}
