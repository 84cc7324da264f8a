#pragma once

#include <cstdint>
#include <string>

namespace Game::Services::Analytics::inline Senders {

struct ItemsCollected {
    std::string source;
    std::string itemName;
    std::string placement;
    std::string contentId;
    int32_t itemsLeft = 0;  // after it
    int32_t itemsCollected = 0;
    std::string levelId;
    bool forPreviousLevel = false;  // it belongs to the level just finished, though the next one counts already
};

struct ItemsUsed {
    std::string source;
    std::string reason;
    std::string placement;
    std::string itemName;
    int32_t itemsLeft = 0;  // after it
    int32_t itemsUsed = 0;
    std::string levelId;
};

// Tells of everything countable that the player gets and spends.
class IItemsAnalyticsService {
public:
    virtual ~IItemsAnalyticsService() = default;
    virtual void TrackItemCollected(const ItemsCollected& items) = 0;
    virtual void TrackItemUsed(const ItemsUsed& items) = 0;
};

}
