#include "Platform/Backend/CheckoutPage.h"

#include <cstdio>

#include "Engine/Files/Files.h"
#include "Platform/Backend/WebShopOffers.h"

namespace Platform::Backend {

namespace {

// The state of an order, as sent to the game. The price is in the smallest unit of its currency, such as cents.
struct CheckoutResult {
    std::string status;
    std::string offerSku;
    std::string offerName;
    std::string orderId;
    std::string purchaseId;
    int32_t price = 0;
    std::string currency;
    std::string customerCountry;
    RECORD(CheckoutResult);
};
RECORD_MEMBERS(CheckoutResult, "Platform.Backend.CheckoutResult", status, offerSku, offerName, orderId, purchaseId, price,
               currency, customerCountry)

// The first supported language in a browser's list, such as "de" in "fr-CH, fr;q=0.9, de;q=0.7". English if there is
// none.
std::string FirstLanguage(std::string_view acceptLanguage) {
    size_t first = std::string_view::npos;
    std::string language = "en";
    for (const char* known : {"en", "de", "es"}) {
        if (const size_t place = acceptLanguage.find(known); place < first) {
            first = place;
            language = known;
        }
    }
    return language;
}

std::string WritePrice(const WebShopOffer& offer) {
    char price[32];
    std::snprintf(price, sizeof price, "%.2f", offer.price);
    return offer.currencyCode == "USD" ? "$" + std::string(price) : std::string(price) + " " + offer.currencyCode;
}

std::string EscapeHtml(std::string_view text) {
    std::string escaped;
    for (const char letter : text) {
        switch (letter) {
            case '&':
                escaped += "&amp;";
                break;
            case '<':
                escaped += "&lt;";
                break;
            case '>':
                escaped += "&gt;";
                break;
            case '"':
                escaped += "&quot;";
                break;
            default:
                escaped += letter;
        }
    }
    return escaped;
}

void Fill(std::string& page, const std::string& place, std::string_view value) {
    const std::string escaped = EscapeHtml(value);
    for (size_t i = 0; (i = page.find(place, i)) != std::string::npos; i += escaped.size()) {
        page.replace(i, place.size(), escaped);
    }
}

}

std::string CheckoutPage(const World& world, std::string_view purchaseId, std::string_view acceptLanguage) {
    const Order* order = world.accounts.FindOrder(purchaseId);
    const auto offer = order ? FindOffer(world, order->offerId) : std::nullopt;
    const std::string language = FirstLanguage(acceptLanguage);
    std::string page = Engine::Files::Read(world.webShop / "Checkout.html").value_or("");
    Fill(page, "{{language}}", language);
    Fill(page, "{{state}}", offer ? order->paymentStatus : "expired");
    if (!offer) return page;
    Fill(page, "{{offer}}", language == "de" ? offer->name.de : language == "es" ? offer->name.es : offer->name.en);
    Fill(page, "{{price}}", WritePrice(*offer));
    return page;
}

void EndCheckout(World& world, std::string_view purchaseId, std::string_view choice) {
    Order* order = world.accounts.FindOrder(purchaseId);
    if (!order || !order->IsOpen() || (choice != "pay" && choice != "cancel")) return;
    order->paymentStatus = choice == "pay" ? "success" : "canceled";
    world.accounts.Save();
}

std::optional<std::string> DescribeCheckout(const World& world, std::string_view purchaseId) {
    const Order* order = world.accounts.FindOrder(purchaseId);
    if (!order) return std::nullopt;
    const WebShopOffer offer = FindOffer(world, order->offerId).value_or(WebShopOffer());
    return Engine::ToJson(CheckoutResult{.status = order->paymentStatus,
                                         .offerSku = order->offerId,
                                         .offerName = offer.name.en,
                                         .orderId = std::to_string(order->id),
                                         .purchaseId = order->purchaseId,
                                         .price = offer.PriceInCents(),
                                         .currency = offer.currencyCode,
                                         .customerCountry = offer.countryCode});
}

}
