#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Purchases::inline Contents {

// The id of one of the contents that a pack can have. Nullopt if the caller asks for no particular content. An empty
// string is an id like any other.
using ContentId = std::optional<std::string_view>;

class IPackContentProvider {
public:
    virtual ~IPackContentProvider() = default;
    // `packId` is the short product id. Without a content id, returns the content that fits the player. The result is
    // empty for unknown products.
    virtual std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view packId,
                                                                 ContentId contentId = {}) const = 0;
};

// Each feature that sells products registers a searcher. The provider asks them in the order of registration and uses
// the first result that is not empty.
class IPackContentSearcher {
public:
    virtual ~IPackContentSearcher() = default;
    // Called once, when the configuration has been loaded. If a searcher copies its settings here, later changes of the
    // configuration apply after a restart of the game.
    virtual void Initialize() {}
    virtual bool IsValidFor(std::string_view packId) const = 0;
    virtual std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view packId,
                                                                 ContentId contentId = {}) const = 0;
};

}
