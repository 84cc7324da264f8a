#pragma once

#include <filesystem>
#include <optional>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Platform/Store/StoreController.h"

namespace Platform {

// A store that takes no money. It saves the orders in a file, as a real store does on its server, so that paid orders
// survive a crash of the game. Tests can make it fail in various ways.
class StoreStandIn : public StoreController {
public:
    StoreStandIn(Engine::Frame& frame, std::filesystem::path file);

    // Returns the price of a product in dollars, such as "1.99", or nothing if the store does not sell the product.
    std::function<std::optional<std::string>(const std::string& productId)> priceOf;
    // Asks the player whether to buy. If it is not set, the player always agrees.
    std::function<Engine::Task<bool>(const StoreProductDetails& product)> sheet;

    double answerSeconds = 0;  // the delay before the result of a purchase or a restore
    bool isConnected = true;
    bool deliversTwice = false;
    std::string refusesWith;             // if set, every purchase fails for this reason
    int failingConfirmations = 0;        // how many of the next confirmations fail
    std::vector<std::string> confirmed;  // the transactions confirmed in this run

    // Adds a paid order to the file. Tests use this for orders from other devices or earlier runs of the game.
    void AddOrder(StoreOrder order);

    Engine::Task<bool> Connect() override { co_return isConnected; }
    void FetchProducts(std::vector<StoreProductDefinition> products) override;
    void FetchPurchases() override;
    void Purchase(const std::string& productId) override { m_work.Run(Sell(productId)); }
    void ConfirmPurchase(const StoreOrder& order) override;
    void RestoreTransactions(std::function<void(bool, const std::string&)> callback) override;
    const std::vector<StoreProductDetails>& GetProducts() const override { return m_products; }
    const std::vector<StoreOrder>& GetPurchases() const override { return m_orders; }
    bool IsAskingPlayer() const override { return m_isAsking; }

private:
    Engine::Task<> Sell(std::string productId);
    void Save();

    Engine::Frame& m_frame;
    const std::filesystem::path m_file;
    std::vector<StoreProductDetails> m_products;
    std::vector<StoreOrder> m_orders;
    bool m_isAsking = false;
    Engine::TaskScope m_work;
};

}
