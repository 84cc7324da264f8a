#pragma once

#include "Engine/Web/Client.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Trade/Purchases/IPaymentChoiceAvailability.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {

struct Shopper : Phone {
    static constexpr const char* Pack = "com.velmoragames.quillbrook.largecoinpack";
    static constexpr int32_t StoreCoins = 18000;
    static constexpr int32_t WebCoins = 18000 + 2700;  // the web shop adds a bonus

    void WaitForShops() {
        WaitUntil([this] {
            return Get<Services::Purchases::IAPPurchaseService>().IsInitialized() &&
                   Get<Services::Purchases::IPaymentChoiceAvailability>().WillShowPaymentChoice(Pack);
        });
    }
    void BuyInStore() { Buy("native"); }
    // The coins arrive a little later.
    void BuyOnTheWeb() {
        Buy("appcharge");
        auto answer = Get<Engine::Web::Client>().Send({.method = Engine::Web::Method::Post,
                                                       .url = browser.opened.back(),
                                                       .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                                                       .body = "choice=pay"});
        WaitUntil([&] { return answer.IsDone(); });
    }
    // Coins that are still flying to the counter are added first.
    int32_t Coins() {
        Get<Services::Economy::CoinAwardService>().FlushPending();
        return Get<Services::Saves::UserDataService>().Data().userProgress.coinsCount;
    }

private:
    void Buy(const std::string& provider) {
        auto buying = Get<Services::Purchases::IPurchaseOrchestrator>().PurchaseItem(Pack, "shop", provider);
        WaitUntil([&] { return buying.IsDone(); });
        if (!buying.Take()) throw std::runtime_error("the purchase failed, provider: " + provider);
    }
};

}
