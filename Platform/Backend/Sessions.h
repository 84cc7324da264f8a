#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Platform::Backend {

// A device that is signed in. The access token is sent with every request until it expires. The refresh token can be
// exchanged once for a new pair of tokens.
struct Session {
    int32_t userId = 0;
    std::string installation;
    std::string accessToken;
    std::string refreshToken;
    bool isExpired = false;
    bool isTakenOver = false;  // the player has signed in on another device
};

enum class UniqueSession : bool { No, Yes };

class Sessions {
public:
    // Signs a device in. A unique session replaces the player's sessions on other devices.
    const Session& Open(int32_t userId, std::string installation, UniqueSession unique);
    void Renew(Session& session);
    // Signs a player out everywhere.
    void Close(int32_t userId);
    void ExpireAll();

    Session* FindByAccessToken(std::string_view token);
    Session* FindByRefreshToken(std::string_view token);

private:
    std::vector<Session> m_sessions;
};

}
