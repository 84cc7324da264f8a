#pragma once

#include <string>
#include <string_view>

namespace Platform {
struct StoreOrder;
}

// A product has a short name in configuration, "noads", and a whole one in the store, "com.velmoragames.quillbrook.noads".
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

// By which analytics know an order: the number that the store has given the player, if the receipt says it.
std::string GetAnalyticsOrderId(const Platform::StoreOrder& order);

}
}
