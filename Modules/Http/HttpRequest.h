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

// Called when a request got no answer. Returns the milliseconds until the next attempt, or nullopt to give up.
// `retryNum` counts from 0.
using RequestRetryService = std::function<std::optional<int32_t>(int32_t retryNum)>;

inline RequestRetryService RetryAfter(std::vector<int32_t> delaysMs) {
    return [delaysMs = std::move(delaysMs)](int32_t retryNum) -> std::optional<int32_t> {
        if (static_cast<size_t>(retryNum) >= delaysMs.size()) return std::nullopt;
        return delaysMs[static_cast<size_t>(retryNum)];
    };
}

inline std::optional<int32_t> NoRetry(int32_t) { return std::nullopt; }

// The timeout applies to each attempt.
struct HttpRequest : Engine::Web::Request {
    RequestRetryService retryService = RetryAfter({3000, 10000, 20000});
    // The access token in the headers. If the backend rejects it, AuthorizedHttpRequestService checks whether the
    // player already has a new one.
    std::string accessToken;
};

}
