#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Records/Record.h"
#include "Game/LiveOps/PiggyBank/PiggyBankPopupController.h"

namespace Game::LiveOps::PiggyBank {

// Names of the templates that draw the piggy bank. The last two members are names of sprites for the win screen.
struct PiggyBankVisualStorage {
    std::string mainPopupIcon;
    std::string alternativePopupIcon;
    std::string mainWinWidgetIcon;
    std::string alternativeWinWidgetIcon;
    std::string mainPackIcon;
    std::string alternativePackIcon;
    std::string winCurrencyIcon;
    std::string alternativeWinCurrencyIcon;
    RECORD(PiggyBankVisualStorage);
};

// All names are empty until InitializeAsync has ended.
class PiggyBankVisualStorageProvider : Engine::ServiceUser {
public:
    static constexpr const char* PiggyBankVisualStorageAssetKey = "PiggyBankVisualStorage";

    using ServiceUser::ServiceUser;
    // Returns false if the asset cannot be loaded.
    Task<bool> InitializeAsync(Engine::CancellationToken token = {});

    const std::string& PopupIcon(Art art) const {
        return art == Art::Main ? m_config.mainPopupIcon : m_config.alternativePopupIcon;
    }
    const std::string& WinWidgetIcon(Art art) const {
        return art == Art::Main ? m_config.mainWinWidgetIcon : m_config.alternativeWinWidgetIcon;
    }
    const std::string& PackIcon(Art art) const {
        return art == Art::Main ? m_config.mainPackIcon : m_config.alternativePackIcon;
    }
    const std::string& WinScreenIcon(Art art) const {
        return art == Art::Main ? m_config.winCurrencyIcon : m_config.alternativeWinCurrencyIcon;
    }

private:
    PiggyBankVisualStorage m_config;
};

}
