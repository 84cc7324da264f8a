#pragma once

#include "Modules/Analytics/IInHouseAnalyticsInitializer.h"
#include "Modules/Analytics/InHouse/InHouseRecords.h"
#include "Modules/Http/AuthorizedRequest.h"
#include "Modules/User/UserService.h"
#include "Platform/Device/Device.h"

namespace Velmora::Analytics::InHouse {

class InHouseAnalyticsRequestBuilder {
public:
    InHouseAnalyticsRequestBuilder(const User::UserService& user, const Platform::Device& device)
        : m_user(user), m_device(device) {}

    void Initialize(const BaseParams& params) { m_appsflyerId = params.appsflyerId; }
    // Events from before the sign-in get the id of the player who is signed in now.
    Http::AuthorizedHttpRequestData BuildEvent(const std::vector<EventInfo>& events) const;

private:
    const User::UserService& m_user;
    const Platform::Device& m_device;
    std::string m_appsflyerId;
};

class InHouseSendBackoffProvider {
public:
    InHouseSendBackoffProvider(const std::vector<int32_t>& retryDelaysMs, const Engine::Clock& clock)
        : m_delays(retryDelaysMs), m_clock(clock) {}

    bool IsAttemptAllowed() const { return m_clock.UtcNow() >= m_next; }
    int32_t ConsecutiveFailures() const { return m_failures; }

    void OnSuccess() {
        m_failures = 0;
        m_next = {};
    }
    // Returns the milliseconds until the next attempt.
    int32_t OnFailure();
    void OnForegroundResumed() { m_next = {}; }

private:
    const std::vector<int32_t>& m_delays;
    const Engine::Clock& m_clock;
    int32_t m_failures = 0;
    Engine::UtcTime m_next;
};

}
