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

// How much of an element the player has. Lives can be infinite for a while. A count may be below 0: of magnets and hammers
// it is as long as the player has not been given the first ones.
struct InventoryElementValue {
    int32_t count = 0;
    bool isInfinite = false;

    bool HasEnough(int32_t amount) const { return isInfinite || count >= amount; }
};

// What whoever changes a count knows about the reason, for analytics.
struct InventoryAnalyticsPayload {
    std::string source;
    std::string placement;
    std::string contentId;
    std::string levelId;
    std::string reason;
    std::string itemName;  // if not the usual one
};

// What became of a change.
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
    int32_t diff;  // as it was asked for

    explicit operator bool() const { return success; }

    // Tells analytics, unless there was nothing to spend.
    const InventoryOperationResult& TrackEvent(const InventoryAnalyticsPayload& payload) const;

private:
    Kind m_kind;
    Analytics::IItemsAnalyticsService& m_analytics;
};

// Counts everything countable that the player owns. The counts lie in the player's save, which is saved after each change.
class InventoryService {
public:
    InventoryService(Saves::UserDataService& userData, const Time::IServerTimeProvider& serverTime, Engine::Frame& frame,
                     Analytics::IItemsAnalyticsService& analytics)
        : m_userData(userData), m_serverTime(serverTime), m_frame(frame), m_analytics(analytics) {}

    InventoryElementValue Get(const InventoryElementId& element) const;
    bool HasEnough(const InventoryElementId& element, int32_t amount) const { return Get(element).HasEnough(amount); }

    // The amount may be negative. A count stops at the largest and the smallest number there is.
    InventoryOperationResult Add(const InventoryElementId& element, int32_t amount);

    // Takes nothing, and says so, if there is not enough.
    InventoryOperationResult TrySpend(const InventoryElementId& element, int32_t amount);

    // From now on, for so many whole seconds. Only lives can be infinite.
    void SetInfinite(const InventoryElementId& element, std::chrono::duration<double> duration);

    // The count for those who show it. It follows what is done through this service, not what others write into the save.
    const Engine::ReactiveProperty<int32_t>& Observe(const InventoryElementId& element);

    // The element of that key, or null.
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
