#pragma once

#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"

namespace Game::Services::Purchases::inline Orders {

// Short ids of the products that were bought outside the platform's store.
struct IAPValidatorData {
    std::vector<std::string> externalPurchaseIds;
    RECORD(IAPValidatorData);
};

struct IAPTransactionsData {
    IAPValidatorData inappsValidatorData;
    RECORD(IAPTransactionsData);
};

// The record of game version 1.13.0 has no `externalPurchaseIds`, so nothing is copied from it.
class IAPTransactionsDataLoader : public Storage::MigratingDataLoader<IAPTransactionsData> {
public:
    static constexpr const char* StorageKey = "transactionsData2";

    IAPTransactionsDataLoader(Storage::IStorageService& storage, Velmora::Logging::ILogger& logger,
                              Storage::CrashNotes crashNotes);

protected:
    Engine::Task<std::optional<IAPTransactionsData>> LoadFormer() override;

private:
    Storage::IStorageService& m_storage;
};

}
