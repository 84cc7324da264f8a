#pragma once

#include <chrono>
#include <map>
#include <memory>
#include <optional>

#include "Engine/Events/ReactiveProperty.h"
#include "Game/Services/Connections/Analytics/Senders/IItemsAnalyticsService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Game/Services/Player/Inventory/InventoryElements.h"

namespace Game::Services::Inventory {

// A booster count below 0 means that the player has not received the initial boosters yet.
struct InventoryElementValue {
    int32_t count = 0;
    bool isInfinite = false;

    bool HasEnough(int32_t amount) const { return isInfinite || count >= amount; }
};

struct InventoryAnalyticsPayload {
    std::string source;
    std::string placement;
    std::string contentId;
    std::string levelId;
    std::string reason;
    std::string itemName;  // replaces the default name, if set
};

class InventoryOperationResult {
public:
    enum class Kind : uint8_t { Add, Spend };

    InventoryOperationResult(Kind kind, bool isSuccess, const InventoryElementId& element, int32_t amountAfter, int32_t diff,
                             Analytics::IItemsAnalyticsService& analytics)
        : success(isSuccess), elementId(element), amountAfter(amountAfter), diff(diff), m_kind(kind),
          m_analytics(analytics) {}

    bool success;
    InventoryElementId elementId;
    int32_t amountAfter;
    int32_t diff;  // the amount that was to be added or spent

    explicit operator bool() const { return success; }

    // Reports the change to analytics, unless the spending has failed.
    const InventoryOperationResult& TrackEvent(const InventoryAnalyticsPayload& payload) const;

private:
    Kind m_kind;
    Analytics::IItemsAnalyticsService& m_analytics;
};

// The counts are part of the player's save, which is saved after each change.
class InventoryService {
public:
    InventoryService(Saves::UserDataService& userData, const Time::IServerTimeProvider& serverTime, Engine::Frame& frame,
                     Analytics::IItemsAnalyticsService& analytics)
        : m_userData(userData), m_serverTime(serverTime), m_frame(frame), m_analytics(analytics) {}

    InventoryElementValue Get(const InventoryElementId& element) const;
    bool HasEnough(const InventoryElementId& element, int32_t amount) const { return Get(element).HasEnough(amount); }

    // `amount` may be negative.
    InventoryOperationResult Add(const InventoryElementId& element, int32_t amount);
    InventoryOperationResult TrySpend(const InventoryElementId& element, int32_t amount);

    // Makes lives infinite for `duration` from now on, rounded down to whole seconds. Throws for all other elements.
    void SetInfinite(const InventoryElementId& element, std::chrono::duration<double> duration);

    // The current count, for displaying it. It follows changes made through this service, but not direct changes of the
    // save.
    const Engine::ReactiveProperty<int32_t>& Observe(const InventoryElementId& element);

    static const InventoryElementId* TryResolve(std::string_view key);

private:
    Saves::UserData& Data() const { return m_userData.Data(); }
    int64_t NowInSeconds() const;
    void Synchronize(const InventoryElementId& element);

    Saves::UserDataService& m_userData;
    const Time::IServerTimeProvider& m_serverTime;
    Engine::Frame& m_frame;
    Analytics::IItemsAnalyticsService& m_analytics;
    std::map<std::string_view, Engine::ReactiveProperty<int32_t>> m_observed;
};

}
