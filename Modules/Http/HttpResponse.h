#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Engine/Records/RecordJson.h"

namespace Velmora::Http {

enum class ErrorType : int32_t {
    None,
    RequestParseError,  // not in use
    RequestCanceled,
    NoResponseError,  // not in use
    WebRequestError,  // no answer, or an answer with an error status
    Unknown,          // any other error, such as an answer that cannot be parsed
};
ENUM_NAMES(ErrorType, None, RequestParseError, RequestCanceled, NoResponseError, WebRequestError, Unknown)

struct HttpResult {
    int64_t responseCode = 0;  // the HTTP status; 0 if there was no complete answer, or if its data cannot be parsed
    ErrorType errorType = ErrorType::None;
    std::string errorCode;     // the backend's error code, such as "ApiJwtException"
    std::string errorMessage;  // the body of an error answer, or a description; empty after a connection error
    double seconds = 0;        // duration of the last attempt; 0 if the request has failed

    bool IsSuccess() const { return errorType == ErrorType::None; }
};

// The data can be missing even if the request has succeeded.
template <class T>
struct HttpResponse : HttpResult {
    std::optional<T> response;
};

template <class Record>
HttpResponse<Record> ReadAs(const HttpResponse<std::string>& text) {
    HttpResponse<Record> answer{text, std::nullopt};
    if (!text.IsSuccess() || !text.response || text.response->empty()) return answer;
    if (const auto fault = Engine::OverwriteFromJson(answer.response.emplace(), *text.response)) {
        return {{.errorType = ErrorType::Unknown, .errorMessage = *fault}, std::nullopt};
    }
    return answer;
}

}
