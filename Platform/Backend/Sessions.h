#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Platform::Backend {

// A device that is signed in. The access token goes with every request until it expires; the refresh token buys a new
// pair, once.
struct Session {
    int32_t userId = 0;
    std::string installation;
    std::string accessToken;
    std::string refreshToken;
    bool isExpired = false;
    bool isTakenOver = false;  // the player went on somewhere else
};

enum class UniqueSession : bool { No, Yes };

class Sessions {
public:
    // Signs a device in. A unique session takes the place of the player's others.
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
