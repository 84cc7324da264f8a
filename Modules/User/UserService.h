#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Velmora::User {

struct TokenPair {
    std::string accessToken;
    std::string refreshToken;
};

// Describes the player's latest save at the backend.
struct UserProgress {
    std::string mergeState;  // the game's summary of the save, as JSON
    int64_t timestamp = -1;  // the backend's time of the save; 0 if there is no save, -1 if the time is unknown
    RECORD(UserProgress);
};

// An account of a social network that is linked to the player's account.
struct SocialNetwork {
    std::string social;
    std::string id;
    RECORD(SocialNetwork);
};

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
    // For logs: leaves out the token, the progress and the social networks.
    std::string ToString() const;
};

// The account that the application is signed in to. It is not saved, so the application signs in again after each
// start.
class UserService {
public:
    std::string AccessToken() const { return m_token ? m_token->accessToken : std::string(); }
    std::string RefreshToken() const { return m_token ? m_token->refreshToken : std::string(); }
    const std::optional<UserInfo>& Account() const { return m_account; }
    bool IsAuthorized() const { return !AccessToken().empty(); }

    // Whether signing in on this device signs the player out on all others.
    bool IsUniqueSession() const { return m_isUniqueSession; }
    void SetIsUniqueSession(bool isUnique) { m_isUniqueSession = isUnique; }

    void UpdateToken(std::optional<TokenPair> token) { m_token = std::move(token); }
    void UpdateAccount(std::optional<UserInfo> account) { m_account = std::move(account); }

private:
    std::optional<TokenPair> m_token;
    std::optional<UserInfo> m_account;
    bool m_isUniqueSession = true;
};

}
