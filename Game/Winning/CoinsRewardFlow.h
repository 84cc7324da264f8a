#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/Windows/Contracts/ICoinsRewardFlow.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Winning {

class CoinsRewardFlow : public Services::Windows::ICoinsRewardFlow, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<> ShowWinOrShopWinScreen(Services::Windows::IGameWindowView& view, int32_t movesLeft,
                                          Engine::CancellationToken token) override;

private:
    // The first coins of a player, once.
    void InitializeCoins();
    // Coins come with the shop.
    bool HasShopWinScreen() const;
    Engine::Task<Velmora::Windows::WindowId> ChooseShopWinScreen();
    Engine::Task<bool> HasOtherRewards();
    // The coins are in the save before they fly, and on the balance whatever becomes of their flight.
    Engine::Task<> TurnMovesIntoCoins(Services::Windows::IGameWindowView& view, int32_t movesLeft,
                                      Engine::CancellationToken token);

    const Services::Configuration::GameplayRemoteConfigs& m_configs = Get();
    Services::Saves::UserDataService& m_userData = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

}
