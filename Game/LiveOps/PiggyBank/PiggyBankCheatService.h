#pragma once

#include "Game/LiveOps/PiggyBank/PiggyBankWidget.h"

namespace Game::LiveOps::PiggyBank {

// Fills the bank without a won level, for testers.
class PiggyBankCheatService : FeaturePart {
public:
    explicit PiggyBankCheatService(Engine::Container& services) : FeaturePart(services) {}

    void AddCoins(int32_t amount);
    void FillToMax();

private:
    PiggyBankService& m_bank = Get();
};

}
