#pragma once

#include <cstdint>
#include <optional>

namespace Game::Session {

// The event in which golden cards pay its tokens.
class IGoldenCards {
public:
    virtual ~IGoldenCards() = default;
    // How many a level of that difficulty has. None while there is no such event.
    virtual std::optional<int32_t> TryGetGoldRushGoldenCardAmount(int32_t levelDifficulty) const = 0;
};

}
