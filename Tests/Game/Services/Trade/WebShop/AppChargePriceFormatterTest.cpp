#include "Game/Services/Trade/WebShop/AppChargePriceFormatter.h"

#include <gtest/gtest.h>

namespace Game::Services::WebShop::AppChargePriceFormatter {
namespace {

TEST(AppChargePriceFormatterTest, PricesOfTheWebShopLookLikeThoseOfTheStore) {
    struct Case {
        float amount;
        const char* currency;
        const char* storePrice;
        const char* storeIsoPrice;
        const char* localized;
        const char* iso;
    };
    const Case cases[] = {
        {12.5f, "USD", "$1,234.99", "1234.99 usd", "$12.50", "12.50 USD"},
        {12.5f, "EUR", "1\u202f234,99\u00a0€", "1234.99 EUR", "12,50\u00a0€", "12,50 EUR"},
        {4321.5f, "EUR", "1\u202f234,99\u00a0€", "", "4\u202f321,50\u00a0€", "4\u202f321,50 EUR"},
        {1234567.25f, "IDR", "Rp1.234", "1234 IDR", "Rp1.234.567", "1.234.567 IDR"},
        {1234.25f, "JPY", "¥150", "150 JPY", "¥1234", "1234 JPY"},
        // If the store uses another currency, or its price contains no number, the currency's code replaces the symbol.
        {12.5f, "USD", "1.234,99 €", "1234.99 EUR", "12,50 USD", "12,50 USD"},
        {4.49f, "USD", "¥1,500", "1500 JPY", "4.49 USD", "4.49 USD"},
        {1234.5f, "USD", "free", "", "1,234.50 USD", "1,234.50 USD"},
    };
    for (const Case& price : cases) {
        const auto label = Build(price.amount, price.currency, price.storePrice, price.storeIsoPrice);
        EXPECT_EQ(label.localized, price.localized) << price.storePrice;
        EXPECT_EQ(label.iso, price.iso) << price.storePrice;
    }
}

}
}
