#pragma once

#include "Engine/Frame/Frame.h"
#include "Engine/Web/Client.h"
#include "Modules/Http/HttpRequest.h"
#include "Modules/Http/HttpResponse.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Http {

// Errors are returned in the response, not thrown.
class HttpService {
public:
    HttpService(Engine::Web::Client& client, Engine::Frame& frame, Logging::ILogger& logger)
        : m_client(client), m_frame(frame), m_logger(logger) {}

    Engine::Task<HttpResponse<std::string>> Request(HttpRequest request, Engine::CancellationToken token = {});

    template <class Record>
    Engine::Task<HttpResponse<Record>> Request(HttpRequest request, Engine::CancellationToken token = {}) {
        co_return Read<Record>(co_await Request(std::move(request), std::move(token)));
    }

    // Like ReadAs, but also logs why an answer cannot be read.
    template <class Record>
    HttpResponse<Record> Read(const HttpResponse<std::string>& text) {
        HttpResponse<Record> answer = ReadAs<Record>(text);
        if (text.IsSuccess() && !answer.IsSuccess()) LogUnreadable(answer);
        return answer;
    }

private:
    void LogUnreadable(const HttpResult& answer);
    Engine::Task<HttpResponse<std::string>> Send(HttpRequest request, Engine::CancellationToken token);
    Engine::Task<HttpResponse<std::string>> LogAndSend(HttpRequest request, Engine::CancellationToken token);

    int m_counter = -1;
    Engine::Web::Client& m_client;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;
};

}
