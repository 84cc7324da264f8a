#include "Game/Services/Trade/Purchases/Orders/GivenOrders.h"

#include <algorithm>
#include <sstream>

#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Services/Foundation/Storage/StorageInstaller.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Purchases::inline Orders {

RECORD_MEMBERS(GivenOrder, "Game.Services.Purchases.GivenOrder", id, rewards)
RECORD_MEMBERS(GivenOrdersData, "Game.Services.Purchases.GivenOrdersData", orders, started)

static constexpr const char* StorageKey = "givenOrders";

bool GivenOrdersData::Contains(std::string_view id) const {
    return std::ranges::find(orders, id, &GivenOrder::id) != orders.end();
}

void GivenOrdersData::Add(GivenOrder order) {
    orders.push_back(std::move(order));
    if (orders.size() > MaxOrders) orders.erase(orders.begin());
}

GivenOrdersLoader::GivenOrdersLoader(Engine::Container& services)
    : MigratingDataLoader(Storage::RecordMigration({.storageKey = StorageKey,
                                                    .versionKey = "givenOrdersMigrationVersion",
                                                    .name = "given orders",
                                                    .reportName = "given_orders"},
                                                   services.Get<Storage::IStorageService>(),
                                                   services.Get<Velmora::Logging::IGlobalLogger>(),
                                                   Storage::ToCrashReports(services))),
      ServiceUser(services) {}

Engine::Task<std::optional<GivenOrdersData>> GivenOrdersLoader::LoadFormer() {
    GivenOrdersData former;
    std::istringstream ids(Get<Storage::PlayerPrefsStorage>().Load<std::string>("iap_granted_tx"));
    for (std::string id; std::getline(ids, id, '|');) former.Add({id});
    co_return former.orders.empty() ? std::nullopt : std::optional(std::move(former));
}

GivenOrders::GivenOrders(Engine::Container& services)
    : DataServiceBase({.storageKey = StorageKey}, services.Get<Storage::IStorageService>(),
                      services.Get<GivenOrdersLoader>(), services.Get<Engine::Frame>()) {
    Saver().AlwaysSaveWith(services.Get<Saves::UserDataService>().Saver());
}

void GivenOrders::StartPaying(const std::string& purchase, std::vector<Rewards::GameRewardEntry> seen) {
    EndPaying(purchase);
    if (seen.empty()) return;
    auto& started = Data().started;
    started.push_back({.productId = purchase, .rewards = std::move(seen)});
    if (started.size() > GivenOrdersData::MaxStarted) started.erase(started.begin());
}

void GivenOrders::EndPaying(const std::string& purchase) {
    std::erase_if(Data().started, [&](const auto& started) { return started.productId == purchase; });
    RequestSave();
}

Engine::DisposableAction GivenOrders::UseSeenContents(std::string productId, std::string purchase) {
    m_arriving = {std::move(productId), std::move(purchase)};
    return Engine::DisposableAction([this] { m_arriving = {}; });
}

std::vector<Rewards::GameRewardEntry> GivenOrders::GetPackContent(std::string_view packId, ContentId) const {
    const auto purchase = std::ranges::find(Data().started, m_arriving.purchase, &Saves::StartedPurchase::productId);
    return !IsValidFor(packId) || purchase == Data().started.end() ? std::vector<Rewards::GameRewardEntry>()
                                                                   : purchase->rewards;
}

Engine::Task<> GivenOrders::DeleteDataAsync() {
    for (GivenOrder& order : Data().orders) order.rewards.clear();
    return SaveData(Storage::SaveOption::Immediately);
}

}
