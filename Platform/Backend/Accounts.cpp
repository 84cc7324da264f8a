#include "Platform/Backend/Accounts.h"

#include <algorithm>

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"

namespace Platform::Backend {

RECORD_MEMBERS(SocialNetwork, "Platform.Backend.SocialNetwork", social, id)
RECORD_MEMBERS(ProgressState, "Platform.Backend.ProgressState", mergeState, timestamp)
RECORD_MEMBERS(Progress, "Platform.Backend.Progress", mergeState, progress, timestamp)
RECORD_MEMBERS(Order, "Platform.Backend.Order", id, purchaseId, offerId, paymentStatus, createdAt, isGiven, daysTold,
               lastDayTold)
RECORD_MEMBERS(Account, "Platform.Backend.Account", userId, installations, socialNetworks, platform, version, updatedAt,
               configHash, progress, orders)
RECORD_MEMBERS(Accounts::File, "Platform.Backend.Accounts.File", lastUserId, accounts)

Accounts::Accounts(std::filesystem::path file) : m_path(std::move(file)) {
    if (m_path.empty()) return;
    m_lock = std::make_unique<Engine::Files::FolderLock>(m_path.parent_path());
    const auto text = Engine::Files::ReadOrQuarantine(m_path);
    if (text && Engine::OverwriteFromJson(m_file, *text)) std::filesystem::rename(m_path, m_path.string() + ".damaged");
    // Open orders expire when the backend restarts, because their checkout pages are gone.
    for (Account& account : m_file.accounts) {
        for (Order& order : account.orders) {
            if (order.IsOpen()) order.paymentStatus = "expired";
        }
    }
    m_written = Engine::ToJson(m_file);
}

template <class Condition>
Account* Accounts::FindIf(Condition condition) {
    const auto found = std::ranges::find_if(m_file.accounts, condition);
    return found == m_file.accounts.end() ? nullptr : &*found;
}

Account* Accounts::Find(int32_t userId) {
    return FindIf([&](const Account& account) { return account.userId == userId; });
}

Account* Accounts::FindByInstallation(std::string_view digest) {
    return FindIf([&](const Account& account) {
        return std::ranges::find(account.installations, digest) != account.installations.end();
    });
}

Account* Accounts::FindBySocial(std::string_view social, std::string_view id) {
    return FindIf([&](const Account& account) {
        return std::ranges::any_of(account.socialNetworks, [&](const SocialNetwork& network) {
            return network.social == social && network.id == id;
        });
    });
}

Order* Accounts::FindOrder(std::string_view purchaseId) {
    for (Account& account : m_file.accounts) {
        const auto found = std::ranges::find(account.orders, purchaseId, &Order::purchaseId);
        if (found != account.orders.end()) return &*found;
    }
    return nullptr;
}

Account& Accounts::Add() {
    Account& account = m_file.accounts.emplace_back();
    account.userId = ++m_file.lastUserId;
    return account;
}

void Accounts::Remove(int32_t userId) {
    std::erase_if(m_file.accounts, [&](const Account& account) { return account.userId == userId; });
}

void Accounts::Save() {
    if (m_path.empty()) return;
    std::string changed = Engine::ToJson(m_file);
    try {
        Engine::Files::Write(m_path, changed);
    } catch (...) {
        m_file = Engine::FromJson<File>(m_written).value();
        throw;
    }
    m_written = std::move(changed);
}

}
