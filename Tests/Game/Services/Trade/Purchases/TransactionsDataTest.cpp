#include "Game/Services/Trade/Purchases/Orders/TransactionsData.h"

#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Purchases {
namespace {

using TransactionsDataTest = Storage::StorageFixture;

TEST_F(TransactionsDataTest, ARecordOfAFormerVersionIsReplacedByAnEmptyOne) {
    std::map<std::string, std::string> report;
    IAPTransactionsDataLoader loader(storage, log, [&](const auto& key, const auto& value) { report[key] = value; });
    const auto load = [&] {
        const auto data = Wait(loader.LoadAsync());
        return report["iap_transactions_data_migration_version"] + report["iap_transactions_data_migration_status"] +
               std::to_string(data.inappsValidatorData.externalPurchaseIds.size());
    };
    folder.Write("Data/transactionsData.bin", std::string("\x01\x03\x00\x07", 4));
    EXPECT_EQ(load(), "0success0");
    Wait(storage.WriteAsync(IAPTransactionsDataLoader::StorageKey, IAPTransactionsData{{{"noads"}}},
                            Storage::FormatType::EncryptedJson));
    EXPECT_EQ(load(), "1not_needed1");
}

}
}
