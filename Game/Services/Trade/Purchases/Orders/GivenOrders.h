#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::Services::Purchases::inline Orders {

// An order whose rewards the player has received. An order with several products has one GivenOrder for each product.
struct GivenOrder {
    std::string id;
    std::vector<Rewards::GameRewardEntry> rewards;
    RECORD(GivenOrder);
};

struct GivenOrdersData {
    static constexpr size_t MaxOrders = 64;

    std::vector<GivenOrder> orders;
    // The rewards that the player saw when starting to pay. For the web shop, `StartedPurchase::productId` holds the
    // transaction id. Many players open a checkout page without paying, so only the latest entries are kept.
    static constexpr size_t MaxStarted = 16;
    std::vector<Saves::StartedPurchase> started;
    RECORD(GivenOrdersData);

    bool Contains(std::string_view id) const;
    void Add(GivenOrder order);
};

// Earlier versions stored only the order ids, in PlayerPrefsStorage.
class GivenOrdersLoader : public Storage::MigratingDataLoader<GivenOrdersData>, Engine::ServiceUser {
public:
    explicit GivenOrdersLoader(Engine::Container& services);

protected:
    Engine::Task<std::optional<GivenOrdersData>> LoadFormer() override;
};

// Remembers which orders were given, so that none is given twice. The list is saved in one step with the player's
// rewards, and is part of the cloud save.
class GivenOrders : public Storage::DataServiceBase<GivenOrdersData>,
                    public Deletion::IDeletionDataListener,
                    public IPackContentSearcher {
public:
    explicit GivenOrders(Engine::Container& services);

    // StartPaying stores the rewards that the player sees before paying. EndPaying removes them. `purchase` is the
    // short product id for the platform's store, and the transaction id for the web shop.
    void StartPaying(const std::string& purchase, std::vector<Rewards::GameRewardEntry> seen);
    void EndPaying(const std::string& purchase);
    // Until the returned object is destroyed, IPackContentProvider returns the rewards that StartPaying stored for
    // `purchase`, even if the contents of the product have changed since. `productId` is the short id.
    [[nodiscard]] Engine::DisposableAction UseSeenContents(std::string productId, std::string purchase);
    bool IsValidFor(std::string_view packId) const override { return packId == m_arriving.productId; }
    std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view packId, ContentId contentId = {}) const override;

    // Clears `GivenOrder::rewards`, but keeps the order ids, so that no order is given twice.
    Engine::Task<> DeleteDataAsync() override;

private:
    struct {
        std::string productId;
        std::string purchase;
    } m_arriving;
};

}
