#include "Game/Services/Trade/Purchases/Orders/TransactionsData.h"

#include "Engine/Records/RecordBinary.h"
#include "Game/Services/Foundation/Storage/FormerRecord.h"

namespace Game::Services::Purchases::inline Orders {

RECORD_MEMBERS(IAPValidatorData, "Game.Runtime.Services.IAP.Common.Current.IAPValidatorData", externalPurchaseIds)
RECORD_MEMBERS(IAPTransactionsData, "Game.Runtime.Services.IAP.Common.Current.IAPTransactionsData", inappsValidatorData)

namespace _1_13_0 {
struct IAPTransactionsData {
    uint8_t memberCount = 0;
    RECORD(IAPTransactionsData);
    void ReadBinary(Engine::BinaryReader& reader) { memberCount = reader.Read<uint8_t>(); }
};
RECORD_MEMBERS(IAPTransactionsData, "Game.Services.IAP.TransactionsRepository._1_13_0.IAPTransactionsData", memberCount)
}

IAPTransactionsDataLoader::IAPTransactionsDataLoader(Storage::IStorageService& storage, Velmora::Logging::ILogger& logger,
                                                     Storage::CrashNotes crashNotes)
    : MigratingDataLoader(Storage::RecordMigration({.storageKey = StorageKey,
                                                    .versionKey = "iapTransactionsMigrationVersion",
                                                    .name = "IAP transactions data",
                                                    .reportName = "iap_transactions_data"},
                                                   storage, logger, std::move(crashNotes))),
      m_storage(storage) {}

Engine::Task<std::optional<IAPTransactionsData>> IAPTransactionsDataLoader::LoadFormer() {
    const auto former = co_await Storage::LoadFormerRecord<_1_13_0::IAPTransactionsData>(m_storage, "transactionsData");
    co_return former ? std::optional(IAPTransactionsData()) : std::nullopt;
}

}
