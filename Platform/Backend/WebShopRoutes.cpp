#include <algorithm>
#include <chrono>
#include <cmath>

#include "Engine/Crypto/Hash.h"
#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Platform/Backend/WebShopOffers.h"

namespace Platform::Backend {

RECORD_MEMBERS(WebShopOffer::Name, "Platform.Backend.WebShopOffer.Name", en, de, es)
RECORD_MEMBERS(WebShopOffer, "Platform.Backend.WebShopOffer", offerId, name, price, currencyCode, countryCode)

namespace {

struct OffersFile {
    std::vector<WebShopOffer> offers;
    RECORD(OffersFile);
};
RECORD_MEMBERS(OffersFile, "Platform.Backend.OffersFile", offers)

struct OfferRow {
    std::string offerId;
    double price = 0;
    double priceInCents = 0;
    std::string currencyCode;
    std::string countryCode;
    RECORD(OfferRow);
};
RECORD_MEMBERS(OfferRow, "Platform.Backend.OfferRow", offerId, price, priceInCents, currencyCode, countryCode)

// An order as sent to the game.
struct OrderRow {
    int64_t id = 0;
    std::string platform = "web";
    std::string paymentStatus;
    std::string product;
    std::string storeIdentifier;
    std::string storeIdentifierOriginal;
    std::string paymentProductType = "appcharge";
    std::string createdAt;
    std::string parsedUrl;  // the URL of the payment page
    RECORD(OrderRow);
};
RECORD_MEMBERS(OrderRow, "Platform.Backend.OrderRow", id, platform, paymentStatus, product, storeIdentifier,
               storeIdentifierOriginal, paymentProductType, createdAt, parsedUrl)

OrderRow Describe(const World& world, const Order& order) {
    return {.id = order.id,
            .paymentStatus = order.paymentStatus,
            .product = order.offerId,
            .storeIdentifier = order.purchaseId,
            .storeIdentifierOriginal = order.purchaseId,
            .createdAt = order.createdAt,
            .parsedUrl = world.webShopUrl + order.purchaseId};
}

template <class Row>
struct Rows {
    std::vector<Row> rows;
    RECORD(Rows);
};
template <class Row>
RECORD_MEMBERS(Rows<Row>, "Platform.Backend.Rows", rows)

Answer ListOffers(Call& call) {
    Rows<OfferRow> list;
    for (const WebShopOffer& offer : ReadOffers(call.world)) {
        list.rows.push_back(
            {offer.offerId, offer.price, static_cast<double>(offer.PriceInCents()), offer.currencyCode, offer.countryCode});
    }
    return list;
}

// Number of days on which a cancelled or expired order is sent to the game. A paid order is sent until the game
// confirms that the player got the product.
constexpr int32_t DaysToTell = 7;
// At most this many paid orders and this many other orders are sent at once. The limit must not exceed 64: the game
// only remembers the last 64 orders that it has delivered, and could deliver older ones twice.
constexpr size_t MostToTell = 32;

bool MustBeReported(const Order& order) {
    return order.IsPaid() ? !order.isGiven : !order.IsOpen() && order.daysTold < DaysToTell;
}

struct InitiateRequest {
    std::string product;
    std::string firebase_id;
    RECORD(InitiateRequest);
};
RECORD_MEMBERS(InitiateRequest, "Platform.Backend.InitiateRequest", product, firebase_id)

std::string ToText(int64_t unixSeconds) {
    const auto time = static_cast<time_t>(unixSeconds);
    std::tm parts{};
    gmtime_r(&time, &parts);
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%SZ", &parts);
    return text;
}

Answer PrepareCheckout(Call& call) {
    const std::string offerId = call.Read<InitiateRequest>().product;
    if (!FindOffer(call.world, offerId)) return Error{400, "ApiValidationException", "there is no such offer"};
    std::vector<Order>& orders = call.player->orders;
    std::erase_if(orders, [](const Order& order) { return !order.IsOpen() && !MustBeReported(order); });
    // The id is the current time, so that no id is used twice even if the accounts file is lost. The game recognises
    // delivered orders by their id.
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    const int64_t id = std::chrono::duration_cast<std::chrono::microseconds>(now).count();
    const Order& order = orders.emplace_back(Order{
        .id = id, .purchaseId = Engine::Crypto::RandomHex(16), .offerId = offerId, .createdAt = ToText(UnixSeconds())});
    call.world.accounts.Save();
    return Describe(call.world, order);
}

struct CompletedRequest {
    std::vector<int64_t> given;
    RECORD(CompletedRequest);
};
RECORD_MEMBERS(CompletedRequest, "Platform.Backend.CompletedRequest", given)

Answer ListCompleted(Call& call) {
    const auto given = call.Read<CompletedRequest>().given;
    const int64_t today = UnixSeconds() / 86400;
    Rows<OrderRow> list;
    size_t paid = 0;
    size_t others = 0;
    for (auto order = call.player->orders.rbegin(); order != call.player->orders.rend(); ++order) {
        order->isGiven |= order->IsPaid() && std::ranges::find(given, order->id) != given.end();
        if (!MustBeReported(*order) || (order->IsPaid() ? paid : others)++ >= MostToTell) continue;
        list.rows.push_back(Describe(call.world, *order));
        if (std::exchange(order->lastDayTold, today) != today) ++order->daysTold;
    }
    if (!list.rows.empty() || !given.empty()) call.world.accounts.Save();
    return list;
}

Answer ListNonCompleted(Call& call) {
    Rows<OrderRow> list;
    for (const Order& order : call.player->orders) {
        if (order.IsOpen()) list.rows.push_back(Describe(call.world, order));
    }
    return list;
}

}

std::span<const Route> WebShopRoutes() {
    static constexpr Route Table[] = {
        {"api/appcharge/offers", Access::Player, &ListOffers},
        {"api/appcharge/initiate", Access::Player, &PrepareCheckout},
        {"api/transactions/completed", Access::Player, &ListCompleted},
        {"api/transactions/non-completed", Access::Player, &ListNonCompleted},
    };
    return Table;
}

int32_t WebShopOffer::PriceInCents() const { return static_cast<int32_t>(std::lround(price * 100)); }

std::vector<WebShopOffer> ReadOffers(const World& world) {
    const std::string text = Engine::Files::Read(world.webShop / "Offers.json").value_or("{}");
    return Engine::FromJson<OffersFile>(Engine::WithoutComments(text)).value_or(OffersFile()).offers;
}

std::optional<WebShopOffer> FindOffer(const World& world, std::string_view offerId) {
    for (WebShopOffer& offer : ReadOffers(world)) {
        if (offer.offerId == offerId) return std::move(offer);
    }
    return std::nullopt;
}

}
