#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Files/Files.h"
#include "Engine/Records/Record.h"

namespace Platform::Backend {

struct SocialNetwork {
    std::string social;
    std::string id;
    RECORD(SocialNetwork);
};

// A summary of a player's progress, so that the game can compare saves without downloading them.
struct ProgressState {
    std::string mergeState;
    int64_t timestamp = 0;  // Unix seconds; 0 if no progress was uploaded
    RECORD(ProgressState);
};

// A player's progress as the game has uploaded it.
struct Progress {
    std::string mergeState;
    std::string progress;
    int64_t timestamp = 0;
    RECORD(Progress);

    ProgressState State() const { return {mergeState, timestamp}; }
};

// An order in the web shop. Its `paymentStatus` is "initiate" until the player pays ("success") or cancels ("canceled")
// on the payment page. If the backend restarts before that, the page no longer exists, and the order is "expired".
struct Order {
    int64_t id = 0;
    std::string purchaseId;  // part of the URL of the payment page
    std::string offerId;
    std::string paymentStatus = "initiate";
    std::string createdAt;  // "2026-12-23T16:00:00Z"
    bool isGiven = false;   // the game has confirmed that the player got the products
    // The number of days on which the game was told how the order ended. After `DaysToTell` such days (see
    // WebShopRoutes.cpp), a cancelled or expired order is no longer reported.
    int32_t daysTold = 0;
    // The last of these days, as the number of days since 1970.
    int64_t lastDayTold = 0;
    RECORD(Order);

    bool IsOpen() const { return paymentStatus == "initiate"; }
    bool IsPaid() const { return paymentStatus == "success"; }
};

struct Account {
    int32_t userId = 0;
    // Digests of the tokens that identify the player's devices.
    std::vector<std::string> installations;
    std::vector<SocialNetwork> socialNetworks;
    std::string platform;
    std::string version;
    std::string updatedAt;
    std::string configHash;  // of the last configuration sent to the player
    Progress progress;
    std::vector<Order> orders;
    RECORD(Account);
};

// All accounts, saved in a file.
class Accounts {
public:
    // If `file` is empty, the accounts are not saved. A file that cannot be parsed is renamed to "NAME.damaged". Throws
    // if another backend uses the same folder.
    explicit Accounts(std::filesystem::path file);

    // Pointers become invalid when an account or an order is added or removed, and when `Save` throws.
    Account* Find(int32_t userId);
    Account* FindByInstallation(std::string_view digest);
    Account* FindBySocial(std::string_view social, std::string_view id);
    Order* FindOrder(std::string_view purchaseId);
    const Order* FindOrder(std::string_view purchaseId) const { return const_cast<Accounts*>(this)->FindOrder(purchaseId); }

    Account& Add();
    void Remove(int32_t userId);

    // Call this after every change. If the file cannot be written, this undoes the change and throws: otherwise the
    // game would believe that its progress is uploaded.
    void Save();

private:
    struct File {
        int32_t lastUserId = 0;
        std::vector<Account> accounts;
        RECORD(File);
    };

    template <class Condition>
    Account* FindIf(Condition condition);

    std::filesystem::path m_path;
    std::unique_ptr<Engine::Files::FolderLock> m_lock;
    File m_file;
    std::string m_written;  // the accounts as JSON, as last loaded or saved
};

}
