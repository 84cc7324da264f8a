#include <algorithm>
#include <chrono>

#include "Engine/Crypto/Hash.h"
#include "Platform/Backend/Routes.h"

namespace Platform::Backend {

namespace {

struct LoginRequest {
    std::string installation_token;
    std::string platform;
    std::string version;
    std::string social_id;
    bool is_unique_session = true;
    RECORD(LoginRequest);
};
RECORD_MEMBERS(LoginRequest, "Platform.Backend.LoginRequest", installation_token, platform, version, social_id,
               is_unique_session)

// The data that the game receives about an account.
struct UserInfo {
    int32_t userId = 0;
    std::string platform;
    std::string version;
    std::string currentCountry = "US";
    std::string installCountry = "US";
    std::string updatedAt;
    std::string installationToken;
    ProgressState progress;
    std::vector<SocialNetwork> socialNetworks;
    RECORD(UserInfo);
};
RECORD_MEMBERS(UserInfo, "Platform.Backend.UserInfo", userId, platform, version, currentCountry, installCountry, updatedAt,
               installationToken, progress, socialNetworks)

struct LoginAnswer {
    std::string accessToken;
    std::string refreshToken;
    std::vector<UserInfo> accounts;
    RECORD(LoginAnswer);
};
RECORD_MEMBERS(LoginAnswer, "Platform.Backend.LoginAnswer", accessToken, refreshToken, accounts)

UserInfo Describe(const Account& account) {
    return {.userId = account.userId,
            .platform = account.platform,
            .version = account.version,
            .updatedAt = account.updatedAt,
            .progress = account.progress.State(),
            .socialNetworks = account.socialNetworks};
}

// The last part of a route such as "api/secure/login/google".
std::string LastWord(std::string_view route) { return std::string(route.substr(route.rfind('/') + 1)); }

std::string DigestOf(const LoginRequest& request) { return Engine::Crypto::Sha256(request.installation_token); }

Answer SignIn(Call& call, Account& account, const LoginRequest& request) {
    account.platform = request.platform;
    account.version = request.version;
    account.updatedAt = std::to_string(UnixSeconds());
    call.world.accounts.Save();
    const auto unique = request.is_unique_session ? UniqueSession::Yes : UniqueSession::No;
    const Session& session = call.world.sessions.Open(account.userId, DigestOf(request), unique);
    LoginAnswer answer{session.accessToken, session.refreshToken, {Describe(account)}};
    answer.accounts[0].installationToken = request.installation_token;
    return answer;
}

Answer LogInWithDevice(Call& call) {
    const auto request = call.Read<LoginRequest>();
    if (request.installation_token.empty()) return Error{400, "ApiValidationException", "installation_token is missing"};
    Account* account = call.world.accounts.FindByInstallation(DigestOf(request));
    if (!account) {
        account = &call.world.accounts.Add();
        account->installations.push_back(DigestOf(request));
    }
    return SignIn(call, *account, request);
}

// Links the device and the social account to one game account. If neither is known, creates a game account. If they
// belong to two game accounts, returns both, so that the player can choose one.
Answer LogInWithSocial(Call& call) {
    const auto request = call.Read<LoginRequest>();
    if (request.installation_token.empty() || request.social_id.empty()) {
        return Error{400, "ApiValidationException", "installation_token or social_id is missing"};
    }
    const std::string social = LastWord(call.route);
    Account* ofDevice = call.world.accounts.FindByInstallation(DigestOf(request));
    Account* ofSocial = call.world.accounts.FindBySocial(social, request.social_id);
    if (ofDevice && ofSocial && ofDevice != ofSocial) {
        call.world.conflicts.emplace_back(ofDevice->userId, ofSocial->userId);
        return LoginAnswer{.accounts = {Describe(*ofDevice), Describe(*ofSocial)}};
    }
    Account& account = ofSocial ? *ofSocial : ofDevice ? *ofDevice : call.world.accounts.Add();
    if (!ofDevice) account.installations.push_back(DigestOf(request));
    if (!ofSocial) {
        std::erase_if(account.socialNetworks, [&](const SocialNetwork& network) { return network.social == social; });
        account.socialNetworks.push_back({social, request.social_id});
    }
    return SignIn(call, account, request);
}

struct RefreshRequest {
    std::string refresh_token;
    RECORD(RefreshRequest);
};
RECORD_MEMBERS(RefreshRequest, "Platform.Backend.RefreshRequest", refresh_token)

struct RefreshAnswer {
    std::string accessToken;
    std::string refreshToken;
    RECORD(RefreshAnswer);
};
RECORD_MEMBERS(RefreshAnswer, "Platform.Backend.RefreshAnswer", accessToken, refreshToken)

Answer RefreshToken(Call& call) {
    Session* session = call.world.sessions.FindByRefreshToken(call.Read<RefreshRequest>().refresh_token);
    if (!session) return Error{401, "ApiSecurityException", "the refresh token is unknown or used up"};
    if (session->isTakenOver) return Error{409, "MultiplyAccountException", "the account is in use on another device"};
    call.world.sessions.Renew(*session);
    return RefreshAnswer{session->accessToken, session->refreshToken};
}

struct MergeRequest {
    int32_t main_user_id = 0;
    int32_t second_user_id = 0;
    RECORD(MergeRequest);
};
RECORD_MEMBERS(MergeRequest, "Platform.Backend.MergeRequest", main_user_id, second_user_id)

// Moves the devices and orders of the second account to the main one, and the social accounts that the main one lacks.
// Then deletes the second account. Accounts can only be merged if a sign-in has shown that they belong to the same
// player.
Answer MergeAccounts(Call& call) {
    const auto [mainId, secondId] = call.Read<MergeRequest>();
    auto& conflicts = call.world.conflicts;
    const auto conflict = std::ranges::find_if(conflicts, [&](const auto& pair) {
        return pair == std::pair(mainId, secondId) || pair == std::pair(secondId, mainId);
    });
    const Account* second = call.world.accounts.Find(secondId);
    if (conflict == conflicts.end() || !second || !call.world.accounts.Find(mainId)) {
        return Error{403, "ApiSecurityException", "these accounts are not in conflict"};
    }
    conflicts.erase(conflict);
    const Account given = *second;
    call.world.accounts.Remove(secondId);
    call.world.sessions.Close(secondId);

    Account& account = *call.world.accounts.Find(mainId);
    account.installations.insert(account.installations.end(), given.installations.begin(), given.installations.end());
    for (const SocialNetwork& network : given.socialNetworks) {
        if (std::ranges::find(account.socialNetworks, network.social, &SocialNetwork::social) ==
            account.socialNetworks.end()) {
            account.socialNetworks.push_back(network);
        }
    }
    account.orders.insert(account.orders.end(), given.orders.begin(), given.orders.end());
    call.world.accounts.Save();
    const Session& session = call.world.sessions.Open(mainId, "merged " + std::to_string(mainId), UniqueSession::Yes);
    return LoginAnswer{session.accessToken, session.refreshToken, {Describe(account)}};
}

Answer UnlinkSocial(Call& call) {
    const std::string social = LastWord(call.route);
    std::erase_if(call.player->socialNetworks, [&](const SocialNetwork& network) { return network.social == social; });
    call.world.accounts.Save();
    return {};
}

struct DeletionAnswer {
    int32_t gdprStatus = 2;  // completed
    RECORD(DeletionAnswer);
};
RECORD_MEMBERS(DeletionAnswer, "Platform.Backend.DeletionAnswer", gdprStatus)

Answer DeleteAccount(Call& call) {
    const int32_t userId = call.player->userId;
    call.world.sessions.Close(userId);
    call.world.accounts.Remove(userId);
    call.world.accounts.Save();
    return DeletionAnswer();
}

}

std::span<const Route> AccountRoutes() {
    static constexpr Route Table[] = {
        {"api/secure/login/device", Access::Anyone, &LogInWithDevice},
        {"api/secure/login/google", Access::Anyone, &LogInWithSocial},
        {"api/secure/login/facebook", Access::Anyone, &LogInWithSocial},
        {"api/secure/login/apple", Access::Anyone, &LogInWithSocial},
        {"api/secure/refresh-token", Access::Anyone, &RefreshToken},
        {"api/secure/merge-account", Access::Anyone, &MergeAccounts},
        {"api/user/unlink/google", Access::Player, &UnlinkSocial},
        {"api/user/unlink/facebook", Access::Player, &UnlinkSocial},
        {"api/user/unlink/apple", Access::Player, &UnlinkSocial},
        {"api/gdpr/create", Access::Player, &DeleteAccount},
    };
    return Table;
}

}
