#pragma once

#include "Game/Services/Storage/DataServiceBase.h"
#include "Game/Services/Storage/MigratingDataLoader.h"

namespace Game::Services::Purchases {

// What was bought outside the store of the platform, by the ids of configuration.
struct IAPValidatorData {
    std::vector<std::string> externalPurchaseIds;
    RECORD(IAPValidatorData);
};

struct IAPTransactionsData {
    IAPValidatorData inappsValidatorData;
    RECORD(IAPTransactionsData);
};

// Brings it back, also from version 1.13.0, which knew of no such purchases.
class IAPTransactionsDataLoader : public Storage::MigratingDataLoader<IAPTransactionsData> {
public:
    static constexpr const char* StorageKey = "transactionsData2";

    IAPTransactionsDataLoader(Storage::IStorageService& storage, Velmora::Logging::ILogger& logger,
                              Storage::RecordMigration::SetCustomKey setCustomKey)
        : MigratingDataLoader(Storage::RecordMigration({.storageKey = StorageKey,
                                                        .versionKey = "iapTransactionsMigrationVersion",
                                                        .name = "purchase transactions",
                                                        .reportName = "iap_transactions"},
                                                       storage, logger, std::move(setCustomKey))) {}

protected:
    Engine::Task<std::optional<IAPTransactionsData>> LoadFormer() override { co_return std::nullopt; }
};

}
