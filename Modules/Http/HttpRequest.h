#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Web/Request.h"

namespace Velmora::Http {

using RequestMethod = Engine::Web::Method;
using Header = Engine::Web::Header;

// Says whether a request that got no answer is sent again, and after how many milliseconds. `retryNum` counts from 0.
using RequestRetryService = std::function<std::optional<int32_t>(int32_t retryNum)>;

// Sends again after each of these times, and then gives up.
inline RequestRetryService RetryAfter(std::vector<int32_t> delaysMs) {
    return [delaysMs = std::move(delaysMs)](int32_t retryNum) -> std::optional<int32_t> {
        if (static_cast<size_t>(retryNum) >= delaysMs.size()) return std::nullopt;
        return delaysMs[static_cast<size_t>(retryNum)];
    };
}

inline std::optional<int32_t> NoRetry(int32_t) { return std::nullopt; }

// One request as it is sent. The time-out holds for each attempt.
struct HttpRequest : Engine::Web::Request {
    RequestRetryService retryService = RetryAfter({3000, 10000, 20000});
    // The access token that the request was made with. It is sent only if a header has it too.
    std::string accessToken;
};

}
