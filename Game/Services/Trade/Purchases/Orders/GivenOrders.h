#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::Services::Purchases::inline Orders {

// An order whose products the player has got, and what they brought.
struct GivenOrder {
    std::string id;
    std::vector<Rewards::GameRewardEntry> rewards;
    RECORD(GivenOrder);
};

// The latest ones, the last one at the end.
struct GivenOrdersData {
    static constexpr size_t MaxOrders = 64;

    std::vector<GivenOrder> orders;
    // What the player saw in a product when they began to pay for it, under the name of the purchase. Nobody pays on all the pages
    // that are opened: the latest are kept.
    static constexpr size_t MaxStarted = 16;
    std::vector<Saves::StartedPurchase> started;
    RECORD(GivenOrdersData);

    bool Contains(std::string_view id) const;
    void Add(GivenOrder order);
};

// Brings them back. Earlier versions kept the ids alone, among the small things of the device.
class GivenOrdersLoader : public Storage::MigratingDataLoader<GivenOrdersData>, Engine::ServiceUser {
public:
    explicit GivenOrdersLoader(Engine::Container& services);

protected:
    Engine::Task<std::optional<GivenOrdersData>> LoadFormer() override;
};

// A part of the player's progress: saved in one step with what the orders have brought, and with the player on every phone.
class GivenOrders : public Storage::DataServiceBase<GivenOrdersData>,
                    public Deletion::IDeletionDataListener,
                    public IPackContentSearcher {
public:
    explicit GivenOrders(Engine::Container& services);

    // Products have their short names here. A purchase is named after its product in the store, which sells one of each at a
    // time, and after the order in the web shop.
    void StartPaying(const std::string& purchase, std::vector<Rewards::GameRewardEntry> seen);
    void EndPaying(const std::string& purchase);
    // Until the result goes, what the player saw is in the product, whatever is sold under its name by now.
    [[nodiscard]] Engine::DisposableAction Give(std::string productId, std::string purchase);
    bool IsValidFor(std::string_view packId) const override { return packId == m_arriving.productId; }
    std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view packId, ContentId contentId = {}) const override;

    // What they brought is gone, but they have been given.
    Engine::Task<> DeleteDataAsync() override;

private:
    struct {
        std::string productId;
        std::string purchase;
    } m_arriving;
};

}
