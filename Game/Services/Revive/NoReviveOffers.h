#pragma once

#include "Game/Services/Revive/IReviveMovesOfferService.h"
#include "Game/Services/Revive/IRevivePopupFooterBoxService.h"

namespace Game::Services::Revive {

// Nothing is offered to somebody who is about to lose a level.
class NoReviveOffers : public IReviveMovesOfferService, public IRevivePopupFooterBoxService {
public:
    void ReInitializeOfferStatus() override {}
    bool IsOfferForRewardedAd() const override { return false; }
    ReviveOfferType CurrentOfferType() const override { return {}; }
    bool CanShow(int32_t, const std::string&) override { return false; }
    int32_t CalculateMovesToOffer() const override { return 0; }
    void OnOfferShown() override {}
    void RequestPurchase(const std::string&, int32_t) override {}
    PendingReviveMovesResult TryGetPendingReviveMoves() override { return {}; }
    void TryResetPendingReviveMoves() override {}

    Engine::Task<ReviveFooterBoxContent> TryGetFooterBoxDataAsync(ReviveFooterContext, std::string) override {
        co_return {};
    }
    void Activate(const ReviveFooterBoxContent&) override {}
};

}
