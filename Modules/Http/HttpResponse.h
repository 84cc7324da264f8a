#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Engine/Records/RecordJson.h"

namespace Velmora::Http {

enum class ErrorType : int32_t {
    None,               // the call succeeded
    RequestParseError,  // not in use
    RequestCanceled,
    NoResponseError,  // not in use
    WebRequestError,  // nobody answered, or the answer says that it failed
    Unknown,          // anything else, such as an answer that makes no sense
};
ENUM_NAMES(ErrorType, None, RequestParseError, RequestCanceled, NoResponseError, WebRequestError, Unknown)

// How a call went, whatever it was to bring.
struct HttpResult {
    int64_t responseCode = 0;  // the HTTP status, or 0 when there was no whole answer
    ErrorType errorType = ErrorType::None;
    std::string errorCode;     // the backend's name for what is wrong, such as "ApiJwtException"
    std::string errorMessage;  // of an answer with an error status: its whole body
    double seconds = 0;        // how long the last attempt took

    bool IsSuccess() const { return errorType == ErrorType::None; }
};

// What came back. A call that succeeded may still have brought nothing.
template <class T>
struct HttpResponse : HttpResult {
    std::optional<T> response;
};

// The same answer with its text read as a record.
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
