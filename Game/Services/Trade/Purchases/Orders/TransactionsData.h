#pragma once

#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"

namespace Game::Services::Purchases::inline Orders {

// What was bought outside the store of the platform, by the ids of configuration.
struct IAPValidatorData {
    std::vector<std::string> externalPurchaseIds;
    RECORD(IAPValidatorData);
};

struct IAPTransactionsData {
    IAPValidatorData inappsValidatorData;
    RECORD(IAPTransactionsData);
};

// Brings it back. The record of version 1.13.0 knew of no such purchases, and becomes an empty one.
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
