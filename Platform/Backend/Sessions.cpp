#include "Platform/Backend/Sessions.h"

#include <algorithm>

#include "Engine/Crypto/Hash.h"

namespace Platform::Backend {

const Session& Sessions::Open(int32_t userId, std::string installation, UniqueSession unique) {
    std::erase_if(m_sessions, [&](const Session& session) { return session.installation == installation; });
    for (Session& session : m_sessions) {
        if (unique == UniqueSession::Yes && session.userId == userId) session.isTakenOver = true;
    }
    Session& session = m_sessions.emplace_back(Session{.userId = userId, .installation = std::move(installation)});
    Renew(session);
    return session;
}

void Sessions::Renew(Session& session) {
    session.accessToken = Engine::Crypto::RandomHex(16);
    session.refreshToken = Engine::Crypto::RandomHex(16);
    session.isExpired = false;
}

void Sessions::Close(int32_t userId) {
    std::erase_if(m_sessions, [&](const Session& session) { return session.userId == userId; });
}

void Sessions::ExpireAll() {
    for (Session& session : m_sessions) session.isExpired = true;
}

Session* Sessions::FindByAccessToken(std::string_view token) {
    const auto found = std::ranges::find(m_sessions, token, &Session::accessToken);
    return found == m_sessions.end() ? nullptr : &*found;
}

Session* Sessions::FindByRefreshToken(std::string_view token) {
    const auto found = std::ranges::find(m_sessions, token, &Session::refreshToken);
    return found == m_sessions.end() ? nullptr : &*found;
}

}
