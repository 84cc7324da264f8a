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

// A player's progress as the game packed it, with the short form that tells one from another.
struct Progress {
    std::string mergeState;
    std::string progress;
    int64_t timestamp = 0;  // Unix seconds; 0 when there is none
    RECORD(Progress);
};

// Something that the player buys in the web shop. It is "initiate" until the player has paid ("success") or refused
// ("canceled"), or the page is gone ("expired").
struct Order {
    int64_t id = 0;
    std::string purchaseId;  // opens its page
    std::string offerId;
    std::string paymentStatus = "initiate";
    std::string createdAt;  // "2026-12-23T16:00:00Z"
    bool isGiven = false;   // the game has said that the player has what was paid for
    // On how many days the game has been told how it ended, and which was the last of them.
    int32_t daysTold = 0;
    int64_t lastDayTold = 0;
    RECORD(Order);

    bool IsOpen() const { return paymentStatus == "initiate"; }
    bool IsPaid() const { return paymentStatus == "success"; }
};

struct Account {
    int32_t userId = 0;
    // Digests of the tokens by which the player's devices prove who they are.
    std::vector<std::string> installations;
    std::vector<SocialNetwork> socialNetworks;
    std::string platform;
    std::string version;
    std::string updatedAt;
    std::string configHash;  // of the configuration that the player got last
    Progress progress;
    std::vector<Order> orders;
    RECORD(Account);
};

// The players, kept in a file.
class Accounts {
public:
    // Without a file they are forgotten at the end. One that holds no accounts is put aside. Throws when another backend
    // keeps its players there.
    explicit Accounts(std::filesystem::path file);

    // Adding or removing an account moves the others: look them up again.
    Account* Find(int32_t userId);
    Account* FindByInstallation(std::string_view digest);
    Account* FindBySocial(std::string_view social, std::string_view id);
    Order* FindOrder(std::string_view purchaseId);
    const Order* FindOrder(std::string_view purchaseId) const { return const_cast<Accounts*>(this)->FindOrder(purchaseId); }

    Account& Add();
    void Remove(int32_t userId);

    // To be called after every change. Throws if the file cannot be written, and undoes the change: the game must not rely
    // on progress that is lost at the next start.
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
    std::string m_written;  // the file as it was saved last
};

}
