#pragma once

#include <filesystem>
#include <optional>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Platform/Store/StoreController.h"

namespace Platform {

// A store that takes no money. It keeps the orders in a file, as a store would on its server: what was paid for is there at the
// next start, whatever happens to the game. What goes wrong is up to whoever tries it.
class StoreStandIn : public StoreController {
public:
    StoreStandIn(Engine::Frame& frame, std::filesystem::path file);

    // What a product costs, in dollars: "1.99". The store does not know those that have no price.
    std::function<std::optional<std::string>(const std::string& productId)> priceOf;
    // Asks the player. Without it whoever wants to buy has bought.
    std::function<Engine::Task<bool>(const StoreProductDetails& product)> sheet;

    double answerSeconds = 0;  // until an order arrives
    bool isConnected = true;
    bool deliversTwice = false;
    std::string refusesWith;             // the reason, if it sells nothing
    int failingConfirmations = 0;        // of the next ones
    std::vector<std::string> confirmed;  // transactions, in this run

    // An order that the game has not asked for: from another device, or from a run of which nobody knows.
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
