#include "Game/Services/Trade/ShopAnalytics/PurchaseEventDeduplicator.h"

#include <algorithm>
#include <ranges>

#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"

namespace Game::Services::ShopAnalytics {

static constexpr const char* LogTag = "IAP | PurchaseEventDeduplicator |";
static constexpr char Separator = '|';

void PurchaseEventDeduplicator::Initialize() {
    m_listening = Get<Velmora::Lifecycle::ApplicationEventsInvoker>().AddListener(
        *this, Velmora::Lifecycle::ListenerPriorityLevel::Low);
}

static std::vector<std::string> Split(const std::string& text) {
    std::vector<std::string> keys;
    for (const auto key : std::views::split(text, Separator)) keys.emplace_back(key.begin(), key.end());
    return text.empty() ? std::vector<std::string>() : keys;
}

static void Remember(Storage::PlayerPrefsStorage& storage, std::vector<std::string> keys) {
    constexpr size_t Most = PurchaseEventDeduplicator::MaxTrackedTransactions;
    std::string text;
    for (const std::string& key : std::views::drop(keys, keys.size() > Most ? keys.size() - Most : 0)) {
        text += (text.empty() ? "" : std::string(1, Separator)) + key;
    }
    storage.Save(PurchaseEventDeduplicator::ReportedTransactionsKey, text);
}

bool PurchaseEventDeduplicator::TryRegister(const std::string& eventName, const std::string& transactionId) {
    auto& logger = Get<Velmora::Logging::IGlobalLogger>();
    if (transactionId.empty()) {
        logger.Warning("{0} {1} sent without transactionId, cannot deduplicate", LogTag, eventName);
        return true;
    }
    auto& storage = Get<Storage::PlayerPrefsStorage>();
    const std::string key = eventName + ":" + transactionId;
    std::vector<std::string> reported = Split(storage.Load<std::string>(ReportedTransactionsKey));
    if (std::ranges::find(reported, key) != reported.end()) {
        logger.Information("{0} {1} is already sent. Skip it", LogTag, key);
        return false;
    }
    if (!m_isInBackground) {
        reported.push_back(key);
        Remember(storage, std::move(reported));
        return true;
    }
    if (std::ranges::find(m_cached, key) != m_cached.end()) {
        logger.Information("{0} {1} is already in cache. Skip it", LogTag, key);
        return false;
    }
    m_cached.push_back(key);
    logger.Information("{0} {1} is added to cache", LogTag, key);
    return true;
}

Engine::Task<> PurchaseEventDeduplicator::OnPause(bool isPaused) {
    Get<Velmora::Logging::IGlobalLogger>().Information("{0} Application pause changed to {1}", LogTag, isPaused);
    SetInBackground(isPaused);
    co_return;
}

Engine::Task<> PurchaseEventDeduplicator::OnFocus(bool hasFocus) {
    Get<Velmora::Logging::IGlobalLogger>().Information("{0} Application focus changed to {1}", LogTag, hasFocus);
    SetInBackground(!hasFocus);
    co_return;
}

void PurchaseEventDeduplicator::SetInBackground(bool isInBackground) {
    m_isInBackground = isInBackground;
    if (isInBackground || m_cached.empty()) return;
    auto& storage = Get<Storage::PlayerPrefsStorage>();
    std::vector<std::string> reported = Split(storage.Load<std::string>(ReportedTransactionsKey));
    for (std::string& key : std::exchange(m_cached, {})) {
        Get<Velmora::Logging::IGlobalLogger>().Warning("{0} Try register {1} from cache", LogTag, key);
        reported.push_back(std::move(key));
    }
    Remember(storage, std::move(reported));
}

}
