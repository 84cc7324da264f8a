#pragma once

#include <cstdint>
#include <string>

namespace Game::Services::LiveOps {

// Takes the spades that are won or bought.
class IDiggingTokenProcessor {
public:
    virtual ~IDiggingTokenProcessor() = default;
    virtual void AddTokens(int32_t amount, const std::string& placement, const std::string& contentId,
                           const std::string& tokenSource) = 0;
};

}
