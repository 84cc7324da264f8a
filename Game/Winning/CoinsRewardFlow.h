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
    // All that a win brings here is saved together with it, however long the board still moves.
    void Collect() override;
    Engine::Task<> ShowWinOrShopWinScreen(Services::Windows::IGameWindowView& view, int32_t movesLeft,
                                          Engine::CancellationToken token) override;

private:
    // The first coins of a player, once.
    void InitializeCoins();
    // Coins come with the shop.
    bool HasShopWinScreen() const;
    Engine::Task<Velmora::Windows::WindowId> ChooseShopWinScreen();
    Engine::Task<bool> HasOtherRewards();
    int32_t CoinsFor(int32_t movesLeft) const;
    // They are on the balance whatever becomes of their flight.
    Engine::Task<> TurnMovesIntoCoins(Services::Windows::IGameWindowView& view, int32_t movesLeft,
                                      Engine::CancellationToken token);

    const Services::Configuration::SoftCurrencyConfig& m_softCurrencyConfig = Get();
    const Services::Configuration::ShopConfig& m_shopConfig = Get();
    Services::Saves::UserDataService& m_userData = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

}
