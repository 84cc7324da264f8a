#pragma once

#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Services/Trade/Purchases/Orders/GivenOrders.h"
#include "Game/Services/Trade/Purchases/Orders/TransactionsData.h"

namespace Game::Services::Purchases::inline Orders {

// Remembers which products were ever bought, and for which orders the player has received the rewards. All product ids
// are short ones. Bought products and started purchases are written to the disk at once. The list of products that were
// bought outside the store is part of the cloud save.
class IAPTransactionsRepository : public Storage::DataServiceBase<IAPTransactionsData> {
public:
    IAPTransactionsRepository(Storage::IStorageService& storage, IAPTransactionsDataLoader& loader, Engine::Frame& frame,
                              Storage::PlayerPrefsStorage& preferences, GivenOrders& givenOrders,
                              Velmora::Logging::ILogger& logger)
        : DataServiceBase({.storageKey = IAPTransactionsDataLoader::StorageKey}, storage, loader, frame),
          m_preferences(preferences), m_givenOrders(givenOrders), m_logger(logger) {}

    Engine::Task<> InitializeAsync() override;

    bool IsProductBought(std::string_view productId) const { return IsSet(productId); }
    void SetProductBought(const std::string& productId);

    // An order of the store or the web shop is marked as granted when the player gets its rewards. Mark the order and
    // add the rewards to the player's data without a `co_await` in between, so that every save contains both or
    // neither. Unmark the order if giving its rewards fails. Only the latest orders are kept.
    bool IsTransactionGranted(std::string_view transactionId) const;
    void MarkTransactionGranted(const std::string& transactionId, std::vector<Rewards::GameRewardEntry> rewards = {});
    void UnmarkTransaction(const std::string& transactionId);

    // Products that the player has started to buy, until the store answers. The answer may arrive after a restart of
    // the game.
    bool IsPurchaseStarted(std::string_view productId) const;
    void SetPurchaseStarted(const std::string& productId, bool isStarted);
    // Call it when the store has refused a purchase. Removes only one started purchase of the product, because an
    // earlier one may still be pending.
    void EndRefusedPurchase(const std::string& productId);

    // Whether a started purchase waits for the store's answer. The name is misleading: this is not about restoring
    // purchases. Only used for the log.
    void SetRestoreAttempt(bool isUnderWay) { SaveToPrefs("restore_attempt", isUnderWay ? "1" : "0"); }
    bool GetRestoreAttempt() const { return IsSet("restore_attempt"); }
    // Whether purchases were restored on this device.
    void SetRestoreProcessed(bool isProcessed) { SaveToPrefs("restore_successfully_processed", isProcessed ? "1" : "0"); }
    bool GetRestoreProcessed() const { return IsSet("restore_successfully_processed"); }

    void MarkPurchasedOutsideStore(const std::string& productId);
    void ClearPurchasedOutsideStore(const std::string& productId);

private:
    static constexpr const char* LogKey = "IAPRepository";

    std::string GetFromPrefs(std::string_view name) const;
    void SaveToPrefs(std::string_view name, const std::string& value);
    bool IsSet(std::string_view name) const;
    std::vector<std::string> GetList(std::string_view name) const;
    void SaveList(std::string_view name, std::span<const std::string> entries);
    void SaveStarted(std::span<const std::string> products);

    Storage::PlayerPrefsStorage& m_preferences;
    GivenOrders& m_givenOrders;
    Velmora::Logging::ILogger& m_logger;
};

}
