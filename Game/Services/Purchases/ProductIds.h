#pragma once

#include <string>
#include <string_view>

// A product has a short name in configuration, "noads", and a whole one in the store, "com.velmoragames.quillbrook.noads".
namespace Game::Services::Purchases {

inline constexpr std::string_view StorePrefix = "com.velmoragames.quillbrook.";

constexpr std::string_view TrimFullProductId(std::string_view productId) {
    if (productId.starts_with(StorePrefix)) productId.remove_prefix(StorePrefix.size());
    return productId;
}

inline std::string GetFullProductId(std::string_view productId) {
    if (productId.empty() || productId.starts_with(StorePrefix)) return std::string(productId);
    return std::string(StorePrefix) + std::string(productId);
}

}
