#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::Services::Ads::inline Policies {

class IPurchaseHistoryQuery {
public:
    virtual ~IPurchaseHistoryQuery() = default;
    // Anything but the game without advertisements.
    virtual bool HasEverBoughtNonAdsProduct() = 0;
};

class PurchaseHistoryQuery : public IPurchaseHistoryQuery, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    bool HasEverBoughtNonAdsProduct() override;

private:
    bool m_hasEverBoughtNonAdsProduct = false;
};

class IRecentPayerDetector {
public:
    virtual ~IRecentPayerDetector() = default;
    // Nobody counts as one before the server has said what time it is.
    virtual bool IsRecentPayer(int32_t windowDays) = 0;
};

class RecentPayerDetector : public IRecentPayerDetector {
public:
    RecentPayerDetector(const Saves::UserDataService& userData, IPurchaseHistoryQuery& history,
                        const Time::IServerTimeProvider& serverTime)
        : m_userData(userData), m_history(history), m_serverTime(serverTime) {}
    bool IsRecentPayer(int32_t windowDays) override;

private:
    const Saves::UserDataService& m_userData;
    IPurchaseHistoryQuery& m_history;
    const Time::IServerTimeProvider& m_serverTime;
};

}
