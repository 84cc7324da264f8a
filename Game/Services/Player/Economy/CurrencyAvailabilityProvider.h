#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/TopBar/IHoodCounterAvailabilityProvider.h"

namespace Game::Services::Economy {

class CurrencyAvailabilityProvider : public TopBar::IHoodCounterAvailabilityProvider {
public:
    CurrencyAvailabilityProvider(const Configuration::SoftCurrencyConfig& currency, const Configuration::ShopConfig& shop,
                                 const Saves::UserDataService& userData)
        : m_currency(currency), m_shop(shop), m_userData(userData) {}

    TopBar::HoodCounterId HoodCounterId() const override { return TopBar::HoodCounterId::Coins; }
    bool IsAvailable() const override {
        return IsAvailableForLevelIndex(m_userData.Data<Saves::UserProgressData>().currentLevel);
    }
    bool IsAvailableForLevelIndex(int32_t levelIndex) const {
        return m_currency.enable && !Saves::IsTutorial(levelIndex) && levelIndex + 1 >= m_shop.minLevel;
    }

private:
    const Configuration::SoftCurrencyConfig& m_currency;
    const Configuration::ShopConfig& m_shop;
    const Saves::UserDataService& m_userData;
};

}
