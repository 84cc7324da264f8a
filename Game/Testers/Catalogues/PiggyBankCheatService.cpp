#include "Game/Testers/Catalogues/PiggyBankCheatService.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::Testers {

using namespace LiveOps::PiggyBank;

void PiggyBankCheatService::AddCoins(int32_t amount) {
    if (amount <= 0) return;
    if (!m_bank.HasActiveOfferShow()) Get<PiggyBankLifecycleController>().TryActivate();
    int32_t& earned = Data<Services::Saves::PiggyBankData>().earnedCoins;
    const int32_t before = earned;
    m_bank.ApplyCoinsProgress(amount);
    // ApplyCoinsProgress can refuse the coins while the offer is not running.
    const auto* type = m_bank.GetCurrentOfferTypeConfig();
    if (earned == before && type) {
        earned = std::max(earned, std::min(earned + amount, type->maxTargetCoins));
        Save();
    }
    Get<PiggyBankWidget>().RefreshWidget();
}

void PiggyBankCheatService::FillToMax() {
    if (const auto* type = m_bank.GetCurrentOfferTypeConfig()) AddCoins(type->maxTargetCoins - m_bank.EarnedCoins());
}

}
