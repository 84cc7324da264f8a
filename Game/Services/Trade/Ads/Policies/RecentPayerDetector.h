#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::Services::Ads::inline Policies {

class IPurchaseHistoryQuery {
public:
    virtual ~IPurchaseHistoryQuery() = default;
    // The product that only removes the ads does not count.
    virtual bool HasEverBoughtNonAdsProduct() = 0;
};

class PurchaseHistoryQuery : public IPurchaseHistoryQuery, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    bool HasEverBoughtNonAdsProduct() override;

private:
    bool m_hasEverBoughtNonAdsProduct = false;
};

class RecentPayerDetector {
public:
    RecentPayerDetector(const Saves::UserDataService& userData, IPurchaseHistoryQuery& history,
                        const Time::IServerTimeProvider& serverTime)
        : m_userData(userData), m_history(history), m_serverTime(serverTime) {}

    // False until the server's time is known.
    bool IsRecentPayer(int32_t windowDays);

private:
    const Saves::UserDataService& m_userData;
    IPurchaseHistoryQuery& m_history;
    const Time::IServerTimeProvider& m_serverTime;
};

}
