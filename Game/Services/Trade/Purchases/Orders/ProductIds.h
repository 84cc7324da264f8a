#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace Platform {
struct StoreOrder;
}

// A product has a short id in the configuration, such as "noads", and a full id in the store, such as
// "com.velmoragames.quillbrook.noads".
namespace Game::Services::Purchases::inline Orders {
inline namespace IAPHelper {

inline constexpr std::string_view StorePrefix = "com.velmoragames.quillbrook.";

constexpr std::string_view TrimFullProductId(std::string_view productId) {
    if (productId.starts_with(StorePrefix)) productId.remove_prefix(StorePrefix.size());
    return productId;
}

inline std::string GetFullProductId(std::string_view productId) {
    if (productId.empty() || productId.starts_with(StorePrefix)) return std::string(productId);
    return std::string(StorePrefix) + std::string(productId);
}

inline bool Contains(const std::vector<std::string>& productIds, std::string_view productId) {
    return std::ranges::find(productIds, productId) != productIds.end();
}

// The order id for analytics: the store's order number from the receipt, or the transaction id if the receipt has none.
std::string GetAnalyticsOrderId(const Platform::StoreOrder& order);

}
}
