#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Purchases::inline Contents {

// Names one of several contents that a pack may have. An empty text is a name, too.
using ContentId = std::optional<std::string_view>;

// Knows what is in every product, which has its short name here; nothing if it is unknown.
class IPackContentProvider {
public:
    virtual ~IPackContentProvider() = default;
    // Without a content id it is the one that fits the player.
    virtual std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view packId,
                                                                 ContentId contentId = {}) const = 0;
};

// Knows what is in some of the products. Whoever sells something registers one; the provider asks them in the order of
// registration, until one has something to say.
class IPackContentSearcher {
public:
    virtual ~IPackContentSearcher() = default;
    // Configuration is there. What it says now holds until the next start.
    virtual void Initialize() {}
    virtual bool IsValidFor(std::string_view packId) const = 0;
    virtual std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view packId,
                                                                 ContentId contentId = {}) const = 0;
};

}
