#pragma once

#include <string_view>

namespace Game::Services::Purchases {

// Remembers what was ever bought.
class IAPTransactionsRepository {
public:
    virtual ~IAPTransactionsRepository() = default;
    // By the short name of the product.
    virtual bool IsProductBought(std::string_view) const { return false; }
};

}
