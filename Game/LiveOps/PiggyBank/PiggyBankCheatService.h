#pragma once

#include "Game/LiveOps/PiggyBank/PiggyBankWidget.h"
#include "Game/Services/Cheats/ICheatCatalog.h"

namespace Game::LiveOps::PiggyBank {

// Fills the bank without a won level, for testers.
class PiggyBankCheatService : public Services::Cheats::ICheatCatalog, FeaturePart {
public:
    explicit PiggyBankCheatService(Engine::Container& services) : FeaturePart(services) {}

    void AddCoins(int32_t amount);
    void FillToMax();
    std::vector<Services::Cheats::SimpleCheat> GetCheats() override;

private:
    PiggyBankService& m_bank = Get();
};

}
