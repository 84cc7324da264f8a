#pragma once

#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Services/Trade/Purchases/Orders/GivenOrders.h"
#include "Game/Services/Trade/Purchases/Orders/TransactionsData.h"

namespace Game::Services::Purchases::inline Orders {

// Remembers what was ever bought, and which orders were given. Flags are on the disk when a call returns; the list of what was
// bought outside the store is a record that follows the player. Products have their short names here.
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

    // Orders whose products the player has got, of the store and of the web shop. The latest are remembered. Whoever gives one
    // marks it first and gives it without a wait: whatever is saved from then on, both are in it or neither. What could not be
    // given is unmarked again.
    bool IsTransactionGranted(std::string_view transactionId) const;
    void MarkTransactionGranted(const std::string& transactionId, std::vector<Rewards::GameRewardEntry> rewards = {});
    void UnmarkTransaction(const std::string& transactionId);

    // Products that the player has asked the store for, until there is an answer. It may come in a later run of the game.
    bool IsPurchaseStarted(std::string_view productId) const;
    void SetPurchaseStarted(const std::string& productId, bool isStarted);
    // The store has refused one of them. An earlier one may still be on its way.
    void EndRefusedPurchase(const std::string& productId);

    // Whether the player has asked for any.
    void SetRestoreAttempt(bool isUnderWay) { SaveToPrefs("restore_attempt", isUnderWay ? "1" : "0"); }
    bool GetRestoreAttempt() const { return IsSet("restore_attempt"); }
    // Whether purchases were restored on this device.
    void SetRestoreProcessed(bool isProcessed) { SaveToPrefs("restore_successfully_processed", isProcessed ? "1" : "0"); }
    bool GetRestoreProcessed() const { return IsSet("restore_successfully_processed"); }

    void MarkPurchasedOutsideStore(const std::string& productId);
    void ClearPurchasedOutsideStore(const std::string& productId);

private:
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
