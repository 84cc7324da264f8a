#include "Modules/Http/HttpService.h"

namespace Velmora::Http {

static constexpr const char* Tag = "[HttpService]";

// For debugging: logs the body of every request and answer, including access tokens.
static constexpr bool VerboseLoggingEnabled = false;

Engine::Task<HttpResponse<std::string>> HttpService::Request(HttpRequest request, Engine::CancellationToken token) {
    if constexpr (!VerboseLoggingEnabled) {
        return Send(std::move(request), std::move(token));
    } else {
        return LogAndSend(std::move(request), std::move(token));
    }
}

void HttpService::LogUnreadable(const HttpResult& answer) {
    m_logger.Error("{0} Exit from request flow with message: {1}", Tag, answer.errorMessage);
}

Engine::Task<HttpResponse<std::string>> HttpService::LogAndSend(HttpRequest request, Engine::CancellationToken token) {
    const int number = ++m_counter;
    m_logger.Information("[{0}] Request {1} : {2}", number, request.method, request.url);
    m_logger.Information("[{0}] With data : {1}", number, request.body);
    auto response = co_await Send(std::move(request), std::move(token));
    if (response.IsSuccess()) {
        m_logger.Information("[{0}] Response data {1}", number, response.response.value_or(""));
    } else {
        m_logger.Error("[{0}] Response error : code {1} with message {2}", number, response.errorType,
                       response.errorMessage);
    }
    co_return response;
}

Engine::Task<HttpResponse<std::string>> HttpService::Send(HttpRequest request, Engine::CancellationToken token) {
    m_logger.Information("{0} Request path: {1}", Tag, request.url);
    if (request.method == RequestMethod::Get) request.headers.push_back({"Upgrade", "h2c"});
    for (int32_t retries = 0;;) {
        m_logger.Information("{0} Request with timeout: {1}", Tag, request.timeoutSeconds);
        Engine::Web::Answer answer;
        try {
            answer = co_await m_client.Send(request, token);
        } catch (const Engine::Cancelled&) {
            const HttpResult cancelled{.errorType = ErrorType::RequestCanceled,
                                       .errorMessage = "The request was cancelled."};
            m_logger.Error("{0} Exit from request flow with \n error type {1} \n message {2}", Tag, cancelled.errorType,
                           cancelled.errorMessage);
            co_return {cancelled, std::nullopt};
        }
        m_logger.Information("{0} Response code: {1}", Tag, answer.status);
        if (answer.outcome == Engine::Web::Outcome::Success) {
            m_logger.Information("{0} Exit from request flow with success", Tag);
            co_return {{.responseCode = answer.status, .seconds = answer.seconds}, std::move(answer.body)};
        }

        // Only connection errors are retried, because a server that has answered would give the same answer again.
        std::optional<int32_t> delay;
        if (answer.outcome == Engine::Web::Outcome::ConnectionError) delay = request.retryService(retries);
        if (!delay) {
            m_logger.Warning("{0} Retry is not available. Retry Count: {1}", Tag, retries);
            m_logger.Error("{0} Exit from request flow with \n error {1} \n response code {2} \n message {3}", Tag,
                           answer.error, answer.status, answer.body);
            co_return {{.responseCode = answer.outcome == Engine::Web::Outcome::ConnectionError ? 0 : answer.status,
                        .errorType = ErrorType::WebRequestError,
                        .errorMessage = std::move(answer.body)},
                       std::nullopt};
        }
        ++retries;
        m_logger.Warning("{0} Start retry attempt with count: {1}", Tag, retries);
        const double next = m_frame.Time() + *delay / 1000.0;
        co_await m_frame.Until([&] { return token.IsCancelled() || m_frame.Time() >= next; });
    }
}

}
