#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/Contracts/ICoinsRewardFlow.h"
#include "Game/Session/LevelLifecycleService.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Services::Configuration {
struct ShopConfig;
struct SoftCurrencyConfig;
}

namespace Game::Winning {

class CoinsRewardFlow : public Services::Windows::ICoinsRewardFlow,
                        public Session::IRewardsCollectHandler,
                        Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // Saves the coins for the remaining moves together with the win, so that they are not lost if the game is closed
    // during the animations.
    void Collect() override;
    Engine::Task<> ShowWinOrShopWinScreen(Services::Windows::IGameWindowView& view, int32_t movesLeft,
                                          Engine::CancellationToken token) override;

private:
    void InitializeCoins();
    bool HasShopWinScreen() const;
    Engine::Task<Velmora::Windows::WindowId> ChooseShopWinScreen();
    Engine::Task<bool> HasOtherRewards();
    int32_t CoinsFor(int32_t movesLeft) const;
    Engine::Task<> TurnMovesIntoCoins(Services::Windows::IGameWindowView& view, int32_t movesLeft,
                                      Engine::CancellationToken token);

    const Services::Configuration::SoftCurrencyConfig& m_softCurrencyConfig = Get();
    const Services::Configuration::ShopConfig& m_shopConfig = Get();
    Services::Saves::UserDataService& m_userData = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

}
