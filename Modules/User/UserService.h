#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Velmora::User {

// What opens the backend: the access token goes with every request, the refresh token buys a new pair.
struct TokenPair {
    std::string accessToken;
    std::string refreshToken;
};

// What the backend says of the progress that it keeps for an account.
struct UserProgress {
    std::string mergeState;
    int64_t timestamp = -1;  // until it is told; 0 if there is none
    RECORD(UserProgress);
};

// An account of a social network that is linked to the player's.
struct SocialNetwork {
    std::string social;
    std::string id;
    RECORD(SocialNetwork);
};

// An account as the backend describes it.
struct UserInfo {
    int32_t userId = 0;
    std::string platform;
    std::string version;
    std::string currentCountry;
    std::string installCountry;
    std::string updatedAt;
    std::string installationToken;
    std::optional<UserProgress> progress;
    std::vector<SocialNetwork> socialNetworks;
    RECORD(UserInfo);

    UserProgress Progress() const { return progress.value_or(UserProgress{.timestamp = 0}); }
    // For a log: without the token and the progress.
    std::string ToString() const;
};

// Who the application is signed in as. Nothing of it is kept: after a restart the player is signed in anew.
class UserService {
public:
    // Empty when there is none.
    std::string AccessToken() const { return m_token ? m_token->accessToken : std::string(); }
    std::string RefreshToken() const { return m_token ? m_token->refreshToken : std::string(); }
    // None before the sign-in.
    const std::optional<UserInfo>& Account() const { return m_account; }
    bool IsAuthorized() const { return !AccessToken().empty(); }

    // Whether signing in here signs the player out everywhere else.
    bool IsUniqueSession() const { return m_isUniqueSession; }
    void SetIsUniqueSession(bool isUnique) { m_isUniqueSession = isUnique; }

    // For those who sign in and out.
    void UpdateToken(std::optional<TokenPair> token) { m_token = std::move(token); }
    void UpdateAccount(std::optional<UserInfo> account) { m_account = std::move(account); }

private:
    std::optional<TokenPair> m_token;
    std::optional<UserInfo> m_account;
    bool m_isUniqueSession = true;
};

}
