#include "Game/Flow/DesktopStore.h"

#include <cstdio>

#include "Game/Notices/StoreSheet.h"
#include "Game/Services/Content/Catalogues/RewardAmountText.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"
#include "Game/Services/Trade/Purchases/PurchasesInstaller.h"
#include "Platform/Store/StoreStandIn.h"

namespace Game::Flow {

using Engine::Container;
using Platform::StoreStandIn;

static std::optional<std::string> PriceOf(Container& c, std::string_view productId) {
    const std::string_view id = Services::Purchases::TrimFullProductId(productId);
    const auto& prices = c.Get<Services::Configuration::StorePricesConfig>().prices;
    const auto found =
        std::ranges::find(prices, id, [](const auto& price) { return Services::Purchases::TrimFullProductId(price.id); });
    if (found == prices.end()) return std::nullopt;
    char text[16];
    std::snprintf(text, sizeof(text), "%.2f", found->usdPrice);
    return text;
}

static Engine::Task<std::string> ContentOf(Container& c, std::string productId) {
    std::string text;
    const std::string_view id = Services::Purchases::TrimFullProductId(productId);
    for (const auto& reward : c.Get<Services::Purchases::IPackContentProvider>().GetPackContent(id)) {
        std::string amount =
            Services::Catalogues::GetRewardAmountText(reward, c.Get<Services::Localization::ITimerFormatter>());
        if (reward.type == Services::Rewards::RewardType::NoAds) {
            amount = co_await c.Get<Services::Localization::ILocalizationManager>().GetLocalizedStringAsync(amount);
        }
        text += "<sprite=" + c.Get<Services::Catalogues::ShopContentItemIconProvider>().GetIcon(reward.type) + ">\u00A0" +
                amount + "  ";
    }
    co_return text;
}

void InstallDesktopStore(Container& container, const std::filesystem::path& dataFolder, StoreWindow window) {
    Services::Purchases::InstallStore(container);
    container
        .Single<StoreStandIn>([file = dataFolder / "Store.json", window](Container& c) {
            auto store = std::make_unique<StoreStandIn>(c.Get<Engine::Frame>(), file);
            store->priceOf = [&c](const std::string& productId) { return PriceOf(c, productId); };
            if (window == StoreWindow::Shown) {
                store->sheet = [&c](const Platform::StoreProductDetails& product) -> Engine::Task<bool> {
                    std::string price = product.localizedPriceString;
                    std::string content = co_await ContentOf(c, product.definition.id);
                    Engine::TaskSource<bool> isBought;
                    Notices::StoreSheetPayload sheet{std::move(content), std::move(price), isBought};
                    co_return co_await Notices::ShowPlatformWindow(c, std::move(sheet), isBought);
                };
            }
            return store;
        })
        .As<Platform::StoreController>();
}

}
