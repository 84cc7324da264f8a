#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"
#include "Game/Services/Player/Lives/LivesService.h"

namespace Game::Testers {

namespace Configuration = Services::Configuration;
namespace Saves = Services::Saves;

class LivesCheatService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void FillLives() { AddLives(m_config.maxAmount); }
    void AddLives(int32_t count);
    void SubtractLives(int32_t count);
    void SetLivesToZero() { SubtractLives(Data().currentLives); }

    // AddTimerMinutes sets the time until the next life to `minutes`. After SubtractTimerMinutes, a life is due at
    // once.
    void AddTimerMinutes(float minutes) { m_limited.RestoreNextLifeIn(Seconds(minutes)); }
    void SubtractTimerMinutes(float minutes) { m_limited.RestoreNextLifeIn(-Seconds(minutes)); }

    void AddInfiniteLivesMinutes(float minutes) { m_infinite.AddInfiniteLivesFor(Seconds(minutes)); }
    void SubtractInfiniteLivesMinutes(float minutes);
    void EndInfiniteLives() { m_infinite.End(); }

    void ResetPurchasesByAdsInDay() { SetPurchasesByAdsInDay(0); }
    void ResetPurchasesByCurrencyInDay() { SetPurchasesByCurrencyInDay(0); }
    void SetPurchasesByAdsInDay(int32_t count);
    void SetPurchasesByCurrencyInDay(int32_t count);

private:
    Saves::LivesData& Data() const { return m_userData.Data<Saves::LivesData>(); }
    static int32_t Seconds(float minutes) { return static_cast<int32_t>(minutes * 60); }

    const Configuration::LivesConfig& m_config = Get<Configuration::LivesConfig>();
    Saves::UserDataService& m_userData = Get();
    Services::Lives::LimitedLivesModule& m_limited = Get();
    Services::Lives::InfiniteLivesModule& m_infinite = Get();
};

}
