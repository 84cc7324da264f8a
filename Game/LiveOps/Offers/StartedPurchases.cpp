#include "Game/LiveOps/Offers/StartedPurchases.h"

#include <algorithm>

#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::LiveOps::inline Offers {

using Saves::StartedPurchase;
using Services::Purchases::StoreProduct;

StartedPurchases::StartedPurchases(Engine::Container& services)
    : FeaturePart(services), m_refused(Get<Services::Purchases::IIAPPurchasesNotifier>().FiredPurchaseFail.Subscribe(
                                 [this](const StoreProduct* product, const std::string&) {
                                     if (product) ForgetLatest(Services::Purchases::TrimFullProductId(product->id));
                                 })) {}

void StartedPurchases::Add(StartedPurchase purchase) {
    // If the game is closed during a purchase, its entry remains in the save. So the number of entries is limited.
    constexpr size_t MostRemembered = 20;
    auto& started = Data().startedPurchases;
    if (started.size() >= MostRemembered) started.erase(started.begin());
    started.push_back(std::move(purchase));
    Save();
}

const StartedPurchase* StartedPurchases::Find(std::string_view productId) const {
    const auto& started = Data().startedPurchases;
    const auto latest = std::find_if(started.rbegin(), started.rend(),
                                     [&](const StartedPurchase& purchase) { return purchase.productId == productId; });
    return latest == started.rend() ? nullptr : &*latest;
}

void StartedPurchases::Forget(std::string_view productId) {
    std::erase_if(Data().startedPurchases, [&](const StartedPurchase& purchase) { return purchase.productId == productId; });
    Save();
}

void StartedPurchases::ForgetLatest(std::string_view productId) {
    const auto* latest = Find(productId);
    if (!latest) return;
    auto& started = Data().startedPurchases;
    started.erase(started.begin() + (latest - started.data()));
    Save();
}

std::vector<Services::Rewards::GameRewardEntry> StartedPurchases::GetPackContent(
    std::string_view packId, Services::Purchases::ContentId contentId) const {
    const auto* purchase = contentId ? nullptr : Find(packId);
    return purchase ? purchase->rewards : std::vector<Services::Rewards::GameRewardEntry>();
}

}
