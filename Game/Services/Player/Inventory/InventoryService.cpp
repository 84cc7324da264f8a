/*
 * Reads and changes the player's counts directly in the save, using a table that leads from an
 * element to its field. A change finds the field, writes it, saves the player data and then passes
 * the new count to the observed property, if there is one. The caller gets a result object and
 * must call TrackEvent on it for the change to reach analytics. Infinite lives are kept apart from
 * the count, as an end time in seconds that Get compares with the current time.
 */
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Foundation/Saves/Records/Digging.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"

#include <algorithm>

namespace Game::Services::Inventory {

namespace {

using Saves::UserData;

struct Place {
    InventoryElementId element;
    // Returns a reference, so one entry serves both for reading and for writing. The lambdas
    // capture nothing, which lets them convert to this plain function pointer and keeps the table
    // constexpr.
    int32_t& (*countIn)(UserData& data);
};

constexpr Place Places[] = {
    {InventoryElements::Coins, [](UserData& data) -> int32_t& { return data.userProgress.coinsCount; }},
    {InventoryElements::Stars, [](UserData& data) -> int32_t& { return data.metaData.stars; }},
    {InventoryElements::Lives, [](UserData& data) -> int32_t& { return data.livesData.currentLives; }},
    {InventoryElements::Hint, [](UserData& data) -> int32_t& { return data.userProgress.boosterHintCount; }},
    {InventoryElements::Undo, [](UserData& data) -> int32_t& { return data.userProgress.boosterUndoCount; }},
    {InventoryElements::Joker, [](UserData& data) -> int32_t& { return data.userProgress.boosterWildJokerCount; }},
    {InventoryElements::Magnet, [](UserData& data) -> int32_t& { return data.starterBoosterData.magnetCardCount; }},
    {InventoryElements::Hammer, [](UserData& data) -> int32_t& { return data.starterBoosterData.hammerCardCount; }},
    {InventoryElements::CascadeEventToken,
     [](UserData& data) -> int32_t& { return data.cascadeEventsData.progressData.totalTokens; }},
    {InventoryElements::Puzzles, [](UserData& data) -> int32_t& { return data.puzzleEventData.currencyAmount; }},
    {InventoryElements::Keys,
     [](UserData& data) -> int32_t& { return data.winStreakData.pendingResourceRewardAmountForWin; }},
    {InventoryElements::DiggingToken, [](UserData& data) -> int32_t& { return data.diggingEventData.tokens; }},
    {InventoryElements::PiggyBankCoins, [](UserData& data) -> int32_t& { return data.piggyBankData.earnedCoins; }},
};

// Searches by key and type. Add and TrySpend call this before they change anything, so an element
// without an entry throws and leaves the save as it was.
int32_t& CountOf(UserData& data, const InventoryElementId& element) {
    const auto* place = std::ranges::find(Places, element, &Place::element);
    if (place == std::end(Places)) {
        throw std::logic_error("[Inventory] No storage handler for element '" + element.ToString() + "'");
    }
    return place->countIn(data);
}

// Sums in 64 bits and then clamps, because overflow of a signed 32-bit sum is undefined. For
// example, 2147483600 + 100 gives 2147483647 instead of wrapping to a negative count.
int32_t AddWithinLimits(int32_t count, int32_t amount) {
    return static_cast<int32_t>(std::clamp<int64_t>(int64_t{count} + amount, INT32_MIN, INT32_MAX));
}

}

// Returns this same object, so the reference is valid only as long as the result it was called on.
const InventoryOperationResult& InventoryOperationResult::TrackEvent(const InventoryAnalyticsPayload& payload) const {
    const std::string itemName = payload.itemName.empty() ? std::string(elementId.analyticsKey) : payload.itemName;
    // Additions need no check of success, because InventoryService::Add creates its results with
    // success set to true.
    if (m_kind == Kind::Add) {
        m_analytics.TrackItemCollected({.source = payload.source,
                                        .itemName = itemName,
                                        .placement = payload.placement,
                                        .contentId = payload.contentId,
                                        .itemsLeft = amountAfter,
                                        .itemsCollected = diff,
                                        .levelId = payload.levelId});
    } else if (success) {
        m_analytics.TrackItemUsed({.source = payload.source,
                                   .reason = payload.reason,
                                   .placement = payload.placement,
                                   .itemName = itemName,
                                   .itemsLeft = amountAfter,
                                   .itemsUsed = diff,
                                   .levelId = payload.levelId});
    }
    return *this;
}

// Uses the synced server time if there is one, otherwise the clock of the frame. Fractions are
// dropped, so the result can be compared with the whole seconds in the save.
int64_t InventoryService::NowInSeconds() const {
    const Engine::UtcTime now = m_serverTime.SyncedUtcTime().value_or(m_frame.Clock().UtcNow());
    return std::chrono::floor<std::chrono::seconds>(now).time_since_epoch().count();
}

InventoryElementValue InventoryService::Get(const InventoryElementId& element) const {
    const int64_t end = m_userData.Data<Saves::LivesData>().infiniteLivesFinishTime;
    // An end time below 1 means that no infinite period is set. The end itself is no longer part
    // of the period: with an end of 1000, lives are infinite at 999 but not at 1000.
    return {.count = CountOf(Data(), element),
            .isInfinite = element == InventoryElements::Lives && end >= 1 && NowInSeconds() < end};
}

InventoryOperationResult InventoryService::Add(const InventoryElementId& element, int32_t amount) {
    // Refers to the field in the save, so the result below carries the count after the change.
    int32_t& count = CountOf(Data(), element);
    // Digging tokens are added only once their event has started. Before that the count stays as
    // it is, and the result still reports success. For a magnet count of -1, adding 3 gives 3, not
    // 2.
    if (element != InventoryElements::DiggingToken || m_userData.Data<Saves::DiggingEventData>().isStarted) {
        // The count of magnets or hammers is below 0 until the player has received the initial ones. That counts as 0.
        count = AddWithinLimits(element.type == InventoryType::StarterBooster ? std::max(count, 0) : count, amount);
    }
    m_userData.SavePlayerData();
    Synchronize(element);
    return {InventoryOperationResult::Kind::Add, true, element, count, amount, m_analytics};
}

InventoryOperationResult InventoryService::TrySpend(const InventoryElementId& element, int32_t amount) {
    int32_t& count = CountOf(Data(), element);
    const bool isInfinite = Get(element).isInfinite;
    // Refusing negative amounts keeps a spend from raising the count: with 5 left, spending -3
    // would otherwise leave 8. It also holds during infinite lives, when the count itself is not
    // checked.
    const bool isSpent = amount >= 0 && (isInfinite || count >= amount);
    if (isSpent) {
        // Cannot overflow or go below 0, since count >= amount >= 0 holds here.
        if (!isInfinite) count -= amount;
        m_userData.SavePlayerData();
        Synchronize(element);
    }
    return {InventoryOperationResult::Kind::Spend, isSpent, element, count, amount, m_analytics};
}

void InventoryService::SetInfinite(const InventoryElementId& element, std::chrono::duration<double> duration) {
    if (element != InventoryElements::Lives) {
        throw std::logic_error("Element '" + element.ToString() + "' does not support infinite mode.");
    }
    // Replaces the end time instead of extending it, unlike
    // InfiniteLivesModule::AddInfiniteLivesFor. At 1000, a duration of 90.9 seconds gives 1090,
    // even if the old end was 5000.
    m_userData.Data<Saves::LivesData>().infiniteLivesFinishTime = NowInSeconds() + static_cast<int64_t>(duration.count());
    m_userData.SavePlayerData();
    Synchronize(element);
}

const Engine::ReactiveProperty<int32_t>& InventoryService::Observe(const InventoryElementId& element) {
    // The first call for a key creates the property with the current count, and later calls return
    // the same one. References stay valid as the map grows, because std::map does not move its
    // entries. The map stores only a view of the key, so the key's text must outlive this service.
    return m_observed.try_emplace(element.key, m_frame.Errors(), Get(element).count).first->second;
}

void InventoryService::Synchronize(const InventoryElementId& element) {
    // Elements that nobody has observed have no property and are skipped. Observe reads the
    // current count when it creates one, so nothing is missed.
    const auto observed = m_observed.find(element.key);
    if (observed != m_observed.end()) observed->second.SetValue(Get(element).count);
}

// Compares the key alone, which is enough because no two entries of the table share one. The
// pointer leads into the static table, so it stays valid and must not be deleted. An unknown key
// gives null.
const InventoryElementId* InventoryService::TryResolve(std::string_view key) {
    const auto* place = std::ranges::find(Places, key, [](const Place& entry) { return entry.element.key; });
    return place == std::end(Places) ? nullptr : &place->element;
}

}
