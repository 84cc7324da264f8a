#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"

#include <algorithm>
#include <charconv>

#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Services::Purchases::inline Orders {

static constexpr const char* StartedPurchases = "started_purchases";
static constexpr char Separator = '|';

Engine::Task<> IAPTransactionsRepository::InitializeAsync() {
    co_await DataServiceBase::InitializeAsync();
    m_logger.Information(
        "IAP | {0} | StartupState | restore_attempt={1} restore_processed={2} iap_noads={3} iap_noadspack={4}", LogKey,
        GetRestoreAttempt(), GetRestoreProcessed(), IsProductBought("noads"), IsProductBought("noadspack"));
}

static std::string KeyOf(std::string_view name) { return "iap_" + std::string(name); }

std::string IAPTransactionsRepository::GetFromPrefs(std::string_view name) const {
    return m_preferences.Load<std::string>(KeyOf(name));
}

void IAPTransactionsRepository::SaveToPrefs(std::string_view name, const std::string& value) {
    m_preferences.Save(KeyOf(name), value);
}

bool IAPTransactionsRepository::IsSet(std::string_view name) const {
    const std::string text = GetFromPrefs(name);
    int32_t value = 0;
    const auto end = std::from_chars(text.data(), text.data() + text.size(), value);
    return end.ec == std::errc() && end.ptr == text.data() + text.size() && value > 0;
}

std::vector<std::string> IAPTransactionsRepository::GetList(std::string_view name) const {
    std::vector<std::string> entries;
    const std::string text = GetFromPrefs(name);
    for (size_t begin = 0; begin < text.size();) {
        const size_t end = std::min(text.find(Separator, begin), text.size());
        entries.push_back(text.substr(begin, end - begin));
        begin = end + 1;
    }
    return entries;
}

void IAPTransactionsRepository::SaveList(std::string_view name, std::span<const std::string> entries) {
    std::string text;
    for (const std::string& entry : entries) text += (&entry == entries.data() ? "" : std::string(1, Separator)) + entry;
    SaveToPrefs(name, text);
}

void IAPTransactionsRepository::SetProductBought(const std::string& productId) {
    const bool isNew = !IsProductBought(productId);
    SaveToPrefs(productId, "1");
    if (isNew) m_logger.Information("IAP | {0} | iap_{1}: 0→1 (SetProductBought)", LogKey, productId);
}

bool IAPTransactionsRepository::IsTransactionGranted(std::string_view transactionId) const {
    return !transactionId.empty() && m_givenOrders.Data().Contains(transactionId);
}

void IAPTransactionsRepository::MarkTransactionGranted(const std::string& transactionId,
                                                       std::vector<Rewards::GameRewardEntry> rewards) {
    if (transactionId.empty() || IsTransactionGranted(transactionId)) return;
    m_givenOrders.Data().Add({transactionId, std::move(rewards)});
    m_givenOrders.RequestSave();
    m_logger.Information("IAP | {0} | tx granted recorded: {1}", LogKey, transactionId);
}

void IAPTransactionsRepository::UnmarkTransaction(const std::string& transactionId) {
    std::erase_if(m_givenOrders.Data().orders, [&](const GivenOrder& order) { return order.id == transactionId; });
    m_givenOrders.RequestSave();
}

bool IAPTransactionsRepository::IsPurchaseStarted(std::string_view productId) const {
    return Contains(GetList(StartedPurchases), productId);
}

void IAPTransactionsRepository::SetPurchaseStarted(const std::string& productId, bool isStarted) {
    auto started = GetList(StartedPurchases);
    if (isStarted) {
        started.push_back(productId);
    } else {
        std::erase(started, productId);
        m_givenOrders.EndPaying(productId);
    }
    SaveStarted(started);
}

void IAPTransactionsRepository::EndRefusedPurchase(const std::string& productId) {
    auto started = GetList(StartedPurchases);
    const auto found = std::ranges::find(started, productId);
    if (found != started.end()) started.erase(found);
    if (!Contains(started, productId)) m_givenOrders.EndPaying(productId);
    SaveStarted(started);
}

void IAPTransactionsRepository::SaveStarted(std::span<const std::string> products) {
    SaveList(StartedPurchases, products);
    SetRestoreAttempt(!products.empty());
}

void IAPTransactionsRepository::MarkPurchasedOutsideStore(const std::string& productId) {
    auto& bought = Data().inappsValidatorData.externalPurchaseIds;
    if (Contains(bought, productId)) return;
    bought.push_back(productId);
    RequestSave();
    m_logger.Information("IAP | {0} | iap_{1}: marked as purchased outside the store", LogKey, productId);
}

void IAPTransactionsRepository::ClearPurchasedOutsideStore(const std::string& productId) {
    auto& bought = Data().inappsValidatorData.externalPurchaseIds;
    const auto found = std::ranges::find(bought, productId);
    if (found == bought.end()) return;
    bought.erase(found);
    RequestSave();
    m_logger.Information("IAP | {0} | iap_{1}: outside-the-store flag cleared - bought in the store", LogKey, productId);
}

}
