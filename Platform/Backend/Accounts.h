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

    Account& Add();
    void Remove(int32_t userId);

    // To be called after every change.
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
};

}
