#pragma once

#include "Game/LiveOps/PiggyBank/PiggyBankWidget.h"

namespace Game::Testers {

class PiggyBankCheatService : LiveOps::FeaturePart {
public:
    explicit PiggyBankCheatService(Engine::Container& services) : FeaturePart(services) {}

    void AddCoins(int32_t amount);
    void FillToMax();

private:
    LiveOps::PiggyBank::PiggyBankService& m_bank = Get();
};

}
