#pragma once

#include <cstdint>
#include <string>

namespace Game::Services::LiveOps {

class IDiggingTokenProcessor {
public:
    virtual ~IDiggingTokenProcessor() = default;
    // Adds spades to the current event. Without an event, they are lost.
    virtual void AddTokens(int32_t amount, const std::string& placement, const std::string& contentId,
                           const std::string& tokenSource) = 0;
    // Like AddTokens, but if the player cannot dig now, the spades are kept for the next event. Use this for spades
    // that may have been paid for.
    virtual void AddTokensNowOrLater(int32_t amount, const std::string& placement, const std::string& contentId,
                                     const std::string& tokenSource) = 0;
};

}
