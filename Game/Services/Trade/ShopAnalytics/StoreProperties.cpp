#include "Game/Services/Trade/ShopAnalytics/StoreProperties.h"

#include <algorithm>
#include <functional>

#include "Game/Services/Content/Catalogues/Products.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/RewardEntries.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::Services::ShopAnalytics {

using Configuration::GameplayRemoteConfigs;

static std::string ShortId(const std::string& productId) {
    const size_t point = productId.rfind('.');
    return point == std::string::npos || point + 1 == productId.size() ? productId : productId.substr(point + 1);
}

template <class List, class Member>
static auto Find(const List& list, Member member, const std::string& id) -> const typename List::value_type* {
    const auto found = std::ranges::find(list, id, member);
    return found == list.end() ? nullptr : &*found;
}

// Searches the member `list` of each element of `lists`.
template <class Lists, class List, class Member>
static auto FindInAny(const Lists& lists, List list, Member member, const std::string& id)
    -> decltype(Find(std::invoke(list, lists[0]), member, id)) {
    for (const auto& each : lists) {
        if (const auto* found = Find(std::invoke(list, each), member, id)) return found;
    }
    return nullptr;
}

std::string StorePropertiesProvider::ContentOf(std::string_view productId) const {
    const auto* packs = Services().Try<Purchases::IPackContentProvider>();
    return packs ? Rewards::GetRewardEntriesForAnalytics(packs->GetPackContent(productId)) : std::string();
}

// The order of the checks matters, because a product may be in several parts of the configuration.
StoreProps StorePropertiesProvider::Describe(const std::string& productId) const {
    using namespace Configuration;
    const auto& configs = Get<GameplayRemoteConfigs>();
    const std::string id = ShortId(productId);
    const auto special = [&](const std::string& name) {
        return StoreProps{.section = "special", .name = name, .contentId = productId, .content = ContentOf(id)};
    };

    if (const auto* award = FindInAny(configs.endlessTreasureConfig.events, &EndlessTreasureEventConfig::treasureAwards,
                                      &TreasureAwardConfig::id, id)) {
        return {"liveops", "endless_treasure_stage", productId, Rewards::GetRewardEntriesForAnalytics(award->rewards)};
    }
    if (Texts::EqualIgnoringCase(id, ShortId(Catalogues::IAPProductsConstants::DiggingTokenPackKey))) {
        return {"liveops", "digging_offer", productId, ContentOf(id)};
    }
    if (configs.starterOfferConfig.IsStarterPackProduct(id)) return special(id);
    if (FindInAny(configs.decoyOfferConfig.events, &DecoyOfferConfig_EventEntry::offerTypes, &DecoyOfferConfig_TypeEntry::id,
                  id)) {
        return special("decoy_offer");
    }
    for (const auto& edition : configs.birthdayOfferConfig.editions) {
        if (Find(edition.offerTypes, &BirthdayOfferTypeEntryConfig::productId, id)) return special(edition.id);
    }
    if (id == "reviveoffer1" || id == "reviveoffer2" || id == "reviveoffer3") return special("revive_moves_offer");

    const auto& blocks = configs.shopConfig.shopBlocks;
    if (const auto* coins = Find(blocks.coinPacks, &CoinsPack::id, id); coins && !id.empty()) {
        return {"coins", id, productId, coins->ToString()};
    }
    if (!id.empty() &&
        (Find(blocks.specialPacks, &SpecialPack::id, id) || Find(blocks.replacementPacks, &SpecialPack::id, id))) {
        StoreProps pack = special(id);
        if (id == Catalogues::SpecialPackIds::PiggyBank) {
            const int32_t coins = Get<Saves::UserDataService>().Data<Saves::PiggyBankData>().earnedCoins;
            pack.content = "Coins: " + std::to_string(coins) + (pack.content.empty() ? "" : ", " + pack.content);
        }
        return pack;
    }
    return {"no_ads", "no_ads", productId, "no_ads"};
}

double StorePriceProvider::GetUsdPrice(const std::string& productId, const std::string& paymentProcessor) const {
    const std::string id = ShortId(productId);
    const auto& prices = Get<Configuration::StorePricesConfig>().prices;
    // If several prices have the same id, the last one applies.
    const auto price = std::ranges::find(prices.rbegin(), prices.rend(), id,
                                         [](const Configuration::StorePrice& entry) { return ShortId(entry.id); });
    if (id.empty() || price == prices.rend()) return 0;
    return Texts::EqualIgnoringCase(paymentProcessor, "appcharge") ? price->AppChargeUsdPrice() : price->usdPrice;
}

}
