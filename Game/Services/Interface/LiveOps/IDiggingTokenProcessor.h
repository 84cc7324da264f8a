#pragma once

#include <cstdint>
#include <string>

namespace Game::Services::LiveOps {

// Takes the spades that are won or bought.
class IDiggingTokenProcessor {
public:
    virtual ~IDiggingTokenProcessor() = default;
    // Of the event that runs. Without one they are worth nothing.
    virtual void AddTokens(int32_t amount, const std::string& placement, const std::string& contentId,
                           const std::string& tokenSource) = 0;
    // Of those that may be paid for nothing is lost: without an event they wait for the next one.
    virtual void KeepTokens(int32_t amount, const std::string& placement, const std::string& contentId,
                            const std::string& tokenSource) = 0;
};

}
