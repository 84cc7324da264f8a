#pragma once

#include <cstdint>
#include <string>

namespace Game::Services::Analytics::inline Senders {

struct ItemsCollected {
    std::string source;
    std::string itemName;
    std::string placement;
    std::string contentId;
    int32_t itemsLeft = 0;  // balance afterwards
    int32_t itemsCollected = 0;
    std::string levelId;
    bool forPreviousLevel = false;  // earned in the previous level, although the next one is already the current level
};

struct ItemsUsed {
    std::string source;
    std::string reason;
    std::string placement;
    std::string itemName;
    int32_t itemsLeft = 0;  // balance afterwards
    int32_t itemsUsed = 0;
    std::string levelId;
};

// Reports items that the player receives and spends, such as coins and boosters.
class IItemsAnalyticsService {
public:
    virtual ~IItemsAnalyticsService() = default;
    virtual void TrackItemCollected(const ItemsCollected& items) = 0;
    virtual void TrackItemUsed(const ItemsUsed& items) = 0;
};

}
