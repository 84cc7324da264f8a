#pragma once

#include "Engine/Tasks/Task.h"
#include "Modules/Http/AuthorizedRequest.h"

namespace Velmora::CloudStorage {

enum class CloudProcessResult : int32_t {
    Success,
    HttpError,
    SessionError,  // no player is signed in, another player signed in meanwhile, or the backend rejects the session
    Cancelled,
    Error,
    MultipleRequests,  // the same request is already in progress
};
ENUM_NAMES(CloudProcessResult, Success, HttpError, SessionError, Cancelled, Error, MultipleRequests)

template <class Record>
struct CloudStorageResult {
    CloudProcessResult result = CloudProcessResult::Error;
    std::optional<Record> data;
    bool wasAnswered = false;  // whether the server has answered, even with an error
};

// Retries of a request that got no answer.
struct CloudRetryConfig {
    int32_t maxRetryNumber = 0;
    int32_t retryIntervalMs = 0;
};

// Stores records of the player in the backend, each under its own endpoint. Errors are returned as results, not thrown.
class ICloudStorage {
public:
    virtual ~ICloudStorage() = default;

    template <class Response>
    Engine::Task<CloudStorageResult<Response>> TryLoad(std::string endpoint, CloudRetryConfig retry = {},
                                                       Engine::CancellationToken token = {}) {
        auto answer =
            Send(Operation::Load, std::move(endpoint), Http::AuthorizedHttpRequestData::Content(), retry, std::move(token));
        co_return Read<Response>(co_await std::move(answer), CloudProcessResult::Error);
    }

    template <class Response, class Record>
    Engine::Task<CloudStorageResult<Response>> TrySave(std::string endpoint, Record data, CloudRetryConfig retry = {},
                                                       Engine::CancellationToken token = {}) {
        SaveRequest<Record> request;
        request.data = std::move(data);
        auto answer = Send(Operation::Save, std::move(endpoint), std::move(request), retry, std::move(token));
        co_return Read<Response>(co_await std::move(answer), CloudProcessResult::HttpError);
    }

protected:
    enum class Operation : uint8_t { Load, Save };
    static constexpr const char* NameOf(Operation operation) { return operation == Operation::Load ? "TryLoad" : "TrySave"; }

    virtual Engine::Task<CloudStorageResult<std::string>> Send(Operation operation, std::string endpoint,
                                                               Http::AuthorizedHttpRequestData::Content content,
                                                               CloudRetryConfig retry, Engine::CancellationToken token) = 0;

private:
    template <class Record>
    struct SaveRequest : Http::AuthorizedRequest {
        Record data;
        RECORD(SaveRequest);
    };

    template <class Response>
    static CloudStorageResult<Response> Read(CloudStorageResult<std::string> answer, CloudProcessResult withoutData) {
        if (answer.result != CloudProcessResult::Success) return {answer.result, std::nullopt, answer.wasAnswered};
        auto read = Http::DataOf(Http::ReadAs<Http::ResponseData<Response>>({{}, std::move(answer.data)}));
        if (read.response) return {CloudProcessResult::Success, std::move(read.response), true};
        return {read.IsSuccess() ? withoutData : CloudProcessResult::HttpError, std::nullopt, true};
    }
};

template <class Record>
RECORD_MEMBERS_OF(ICloudStorage::SaveRequest<Record>, Http::AuthorizedRequest, "Velmora.CloudStorage.SaveRequest", data)

}
