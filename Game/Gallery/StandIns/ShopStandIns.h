#pragma once

#include <map>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"
#include "Game/Shop/Packs/SpecialPacks.h"

namespace Game::Gallery::inline StandIns {

class StorePricesStandIn : public Services::Purchases::IAPPurchaseService {
public:
    explicit StorePricesStandIn(Engine::Container& services) {
        for (const auto& [id, price, webPrice] : services.Get<Services::Configuration::StorePricesConfig>().prices) {
            char text[16];
            std::snprintf(text, sizeof(text), "$%.2f", price);
            m_products[id] = {
                .id = Services::Purchases::GetFullProductId(id), .isoCurrencyCode = "USD", .localizedPriceString = text};
        }
    }

    bool IsInitialized() const override { return true; }
    const Services::Purchases::StoreProduct* GetProduct(std::string_view productId) const override {
        // Windows that are opened without a payload have no product id.
        if (productId.empty()) productId = "largecoinpack";
        const auto found = m_products.find(Services::Purchases::TrimFullProductId(productId));
        return found == m_products.end() ? nullptr : &found->second;
    }

private:
    std::map<std::string, Services::Purchases::StoreProduct, std::less<>> m_products;
};

class ShopOfferStandIn : public Shop::IShopOffer {
public:
    ShopOfferStandIn(std::string packId, Shop::OfferPack pack) : m_packId(std::move(packId)), m_pack(std::move(pack)) {
        std::visit(
            [this](auto& payload) {
                if constexpr (requires { payload.notifier; }) payload.notifier = &m_notifier;
            },
            m_pack);
        Common(m_pack).packId = m_packId;
    }

    std::string_view ShopPackId() const override { return m_packId; }
    Shop::GameplayOfferNotifier& Notifier() override { return m_notifier; }
    Engine::Task<std::optional<Shop::OfferPack>> GetPackAsync(std::string) override { co_return m_pack; }
    void OnPackShown(bool) override { m_notifier.TimerStart.Fire(std::chrono::minutes(23 * 60 + 41)); }

private:
    std::string m_packId;
    Shop::OfferPack m_pack;
    Shop::GameplayOfferNotifier m_notifier;
};

inline void InstallShopStandIns(Engine::Container& container) {
    using enum Services::Rewards::RewardType;
    const auto add = [&](std::string packId, auto pack, std::vector<Shop::GameRewardEntry> rewards) {
        pack.specialPackRewards = std::move(rewards);
        container
            .Transient<ShopOfferStandIn>(
                [packId, pack](Engine::Container&) { return std::make_unique<ShopOfferStandIn>(packId, pack); })
            .template As<Shop::IShopOffer>();
    };
    Shop::StarterOfferPackPayload starter;
    starter.discountTag = 60;
    starter.mainRewardType = Coins;
    starter.mainRewardIcon = "coin";
    starter.mainRewardAmountText = "3 000";
    add("starterpack", starter, {{Coins, 3000}, {Hint, 5}, {Undo, 5}, {Joker, 3}, {InfiniteLives, 7200}});
    Shop::PiggyBankPackPayload piggyBank;
    piggyBank.earnedCoins = 6200;
    add("piggybank", piggyBank, {});
    Shop::BirthdayOfferPackPayload birthday;
    birthday.tagType = 2;
    add("bd_offer", birthday, {{Coins, 8000}, {Hint, 5}, {Magnet, 3}, {Hammer, 3}, {Joker, 3}});

    Register<StorePricesStandIn, Services::Purchases::IAPPurchaseService>(container);
}

}
