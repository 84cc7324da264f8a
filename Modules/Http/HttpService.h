#pragma once

#include "Engine/Frame/Frame.h"
#include "Engine/Web/Client.h"
#include "Modules/Http/HttpRequest.h"
#include "Modules/Http/HttpResponse.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Http {

// Sends requests, again if nobody answers and the request wants it so. Every outcome is a response: nothing is thrown.
class HttpService {
public:
    HttpService(Engine::Web::Client& client, Engine::Frame& frame, Logging::ILogger& logger)
        : m_client(client), m_frame(frame), m_logger(logger) {}

    // The body of the answer as it came.
    Engine::Task<HttpResponse<std::string>> Request(HttpRequest request, Engine::CancellationToken token = {});

    // The body as a record.
    template <class Record>
    Engine::Task<HttpResponse<Record>> Request(HttpRequest request, Engine::CancellationToken token = {}) {
        co_return ReadAs<Record>(co_await Request(std::move(request), std::move(token)));
    }

private:
    Engine::Task<HttpResponse<std::string>> Send(HttpRequest request, Engine::CancellationToken token);
    Engine::Task<HttpResponse<std::string>> LogAndSend(HttpRequest request, Engine::CancellationToken token);

    int m_counter = -1;  // of the last request that was logged
    Engine::Web::Client& m_client;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;
};

}
