#include "Game/Services/Trade/WebShop/AppChargeOffers.h"

#include "Game/Services/Foundation/Texts/Blank.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Services::WebShop {

using Configuration::AppChargeProductConfig;
using Engine::Task;
using Velmora::AdditionalPayment::DataStatus;

static constexpr const char* PrefsKey = "iap_appcharge_offers";

static const AppChargeProductConfig* Find(const std::vector<AppChargeProductConfig>& products,
                                          std::string AppChargeProductConfig::* member, std::string_view id) {
    const auto found = std::ranges::find(products, id, member);
    return Texts::IsBlank(id) || found == products.end() ? nullptr : &*found;
}

std::string AppChargeOfferProductMapper::TryResolveOfferId(std::string_view productId) const {
    const auto* product = TryGetProduct(productId);
    return product ? product->appChargeOfferId : std::string();
}

std::string AppChargeOfferProductMapper::TryResolveProductId(std::string_view offerId) const {
    const auto* product = Find(m_config.products, &AppChargeProductConfig::appChargeOfferId, offerId);
    return product ? product->productId : std::string();
}

const AppChargeProductConfig* AppChargeOfferProductMapper::TryGetProduct(std::string_view productId) const {
    return Find(m_config.products, &AppChargeProductConfig::productId, Purchases::TrimFullProductId(productId));
}

namespace {

struct AppChargeOffersSnapshot {
    static constexpr int32_t CurrentVersion = 1;
    int32_t version = 0;
    std::vector<ProductData> offers;
    RECORD(AppChargeOffersSnapshot);
};
RECORD_MEMBERS(AppChargeOffersSnapshot, "Game.Services.WebShop.AppChargeOffersSnapshot", version, offers)

void Save(const ProductsData& products, Storage::PlayerPrefsStorage& preferences) {
    if (products.offers.empty()) return;
    preferences.Save(PrefsKey, AppChargeOffersSnapshot{AppChargeOffersSnapshot::CurrentVersion, products.offers});
}

std::optional<ProductsData> Load(Storage::PlayerPrefsStorage& preferences) {
    auto snapshot = preferences.Load<AppChargeOffersSnapshot>(PrefsKey);
    if (!snapshot) return std::nullopt;
    if (snapshot->version != AppChargeOffersSnapshot::CurrentVersion) preferences.Delete(PrefsKey);
    if (snapshot->version != AppChargeOffersSnapshot::CurrentVersion || snapshot->offers.empty()) return std::nullopt;
    return ProductsData{std::move(snapshot->offers), DataStatus::Success};
}

}

Task<ProductsData> AppChargeOffersProvider::GetOffersAsync() {
    if (!Get<AppChargeFeatureSwitch>().IsEnabled()) co_return ProductsData();
    if (const auto& cached = TakeCachedOffers()) co_return *cached;
    co_return co_await RequestOffers();
}

Task<> AppChargeOffersProvider::RefreshOffersAsync() {
    if (!co_await m_availability.IsAvailableAsync()) {
        m_logger.Information("IAP | {0} | Offers refresh skipped - alternative payment is not available", LogKey);
        co_return;
    }
    co_await RequestOffers();
}

const ProductData* AppChargeOffersProvider::FindCachedOffer(std::string_view offerId) {
    const auto& cached = TakeCachedOffers();
    return cached ? cached->FindOffer(offerId) : nullptr;
}

Task<ProductsData> AppChargeOffersProvider::RequestOffers() {
    return m_request.StartOrJoin({}, [this] { return FetchOffersAsync(); });
}

Task<ProductsData> AppChargeOffersProvider::FetchOffersAsync() {
    ProductsData products{.status = DataStatus::Failed};
    try {
        products = co_await m_payments.AllProductsAsync();
    } catch (const std::exception& error) {
        m_logger.Error(error, "IAP | {0} | Offers request failed", LogKey);
    }
    if (products.status == DataStatus::Success) {
        m_cachedOffers = products;
        m_isSnapshotRead = true;
        Save(products, m_preferences);
    } else {
        m_logger.Warning("IAP | {0} | Offers request returned status {1} with {2} offer(s), keeping the previous cache",
                         LogKey, Engine::NameOf(products.status), products.offers.size());
    }
    co_return products;
}

const std::optional<ProductsData>& AppChargeOffersProvider::TakeCachedOffers() {
    if (!m_cachedOffers && !std::exchange(m_isSnapshotRead, true)) m_cachedOffers = Load(m_preferences);
    return m_cachedOffers;
}

}
