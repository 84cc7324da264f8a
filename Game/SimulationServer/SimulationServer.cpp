#include "Game/SimulationServer/SimulationServer.h"

#include <httplib.h>
#include <sys/socket.h>

#include <atomic>
#include <charconv>
#include <csignal>
#include <cstdio>
#include <stop_token>

#include "Engine/Application/Arguments.h"
#include "Engine/Records/RecordJson.h"
#include "Game/SimulationServer/LevelSimulationRunner.h"

namespace Game::SimulationServer {

// A request with a level and all locker patterns is much smaller.
static constexpr size_t MaxBodySize = 16 * 1024 * 1024;

// These limits keep clients that send slowly from blocking the server.
static constexpr size_t MaxConnections = 64;
static constexpr auto MaxSilence = std::chrono::seconds(2);
static constexpr auto MaxTimeForBody = std::chrono::seconds(20);

static constexpr const char* EndpointSimulate = "/simulate";
static constexpr const char* EndpointHealth = "/health";

struct SimulationServer::Http {
    explicit Http(Velmora::Logging::ILogger& serverLogger)
        : logger(serverLogger), runner(serverLogger, ending.get_token()) {}

    void LimitConnections();
    void AddRoutes();
    std::optional<std::string> ReadBody(const httplib::Request& request, const httplib::ContentReader& reader) const;
    void HandleSimulateRequest(const std::string& body, httplib::Response& response);
    void LogParameters(const SimulationRequest& request);

    template <class T>
    static void SendResponse(httplib::Response& response, int statusCode, const T& data) {
        response.status = statusCode;
        response.set_content(Engine::ToJson(data), "application/json");
    }

    Velmora::Logging::ILogger& logger;
    std::stop_source ending;
    httplib::Server server;
    LevelSimulationRunner runner;
    std::atomic<bool> isProcessing = false;
    const std::chrono::steady_clock::time_point startedAt = std::chrono::steady_clock::now();
};

void SimulationServer::Http::LimitConnections() {
    // Replaces the library's default options, which let several servers listen on the same port.
    server.set_socket_options([](socket_t socket) {
        const int isSet = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &isSet, sizeof isSet);
    });
    server.new_task_queue = [] { return new httplib::ThreadPool(MaxConnections); };
    server.set_keep_alive_max_count(1);
    server.set_read_timeout(MaxSilence);
    server.set_payload_max_length(MaxBodySize);
}

void SimulationServer::Http::AddRoutes() {
    server.set_default_headers({{"Access-Control-Allow-Origin", "*"}});
    server.Post(EndpointSimulate, [this](const auto& request, auto& response, const auto& reader) {
        if (const auto body = ReadBody(request, reader)) {
            HandleSimulateRequest(*body, response);
        }
    });
    // Other POST requests are rejected without reading their bodies.
    server.Post(".*", [](const auto&, auto& response, const httplib::ContentReader&) { response.status = 404; });
    server.Get(EndpointHealth, [this](const httplib::Request& request, httplib::Response& response) {
        if (request.method != "GET") {
            response.status = 405;  // HEAD requests use this handler, too.
            return;
        }
        const std::chrono::duration<float> uptime = std::chrono::steady_clock::now() - startedAt;
        SendResponse(response, 200, HealthResponse{.status = "healthy", .uptime = uptime.count()});
    });
    // Logs each request when it arrives, because a simulation can take a while.
    server.set_pre_routing_handler([this](const httplib::Request& request, httplib::Response&) {
        logger.Information("HTTP {0} {1}", request.method, request.path);
        return httplib::Server::HandlerResponse::Unhandled;
    });
    server.set_exception_handler([this](const auto& request, httplib::Response& response, std::exception_ptr exception) {
        const Velmora::Logging::LoggedError error(exception);
        logger.Error(error, request.path == EndpointSimulate ? "Error in simulate request" : "Error handling request");
        SendResponse(response, 500, ErrorResponse{error.Text()});
    });
    server.set_error_handler([](const httplib::Request& request, httplib::Response& response) {
        if (!response.body.empty()) {
            return;
        }
        const bool isKnown = request.path == EndpointSimulate || request.path == EndpointHealth;
        if (response.status == 405 || (response.status == 404 && isKnown)) {
            SendResponse(response, 405, ErrorResponse{"Method not allowed"});
        } else if (response.status == 404) {
            SendResponse(response, 404, ErrorResponse{"Not found"});
        } else {
            SendResponse(response, response.status,
                         ErrorResponse{response.status == 413 ? "Request body is too large" : "Bad request"});
        }
    });
}

// Reads the body through `reader`, because the library itself rejects large bodies that are marked as form data.
// Returns nullopt if the body is too large or incomplete. The library then sets the error status of the response.
std::optional<std::string> SimulationServer::Http::ReadBody(const httplib::Request& request,
                                                            const httplib::ContentReader& reader) const {
    std::string body;
    // A request without a length has no body, but the library would wait for one. Multipart bodies are not supported
    // and count as empty.
    const bool hasBody = request.has_header("Content-Length") || request.has_header("Transfer-Encoding");
    if (!hasBody || request.is_multipart_form_data()) {
        return body;
    }
    const auto latest = std::chrono::steady_clock::now() + MaxTimeForBody;
    const bool isComplete = reader([&](const char* data, size_t size) {
        body.append(data, size);
        return !ending.stop_requested() && std::chrono::steady_clock::now() < latest;
    });
    return isComplete ? std::optional(std::move(body)) : std::nullopt;
}

void SimulationServer::Http::HandleSimulateRequest(const std::string& body, httplib::Response& response) {
    if (isProcessing.exchange(true)) {
        return SendResponse(response, 429, ErrorResponse{"Simulation already in progress"});
    }
    const std::unique_ptr<std::atomic<bool>, void (*)(std::atomic<bool>*)> freed(&isProcessing,
                                                                                 [](auto* flag) { *flag = false; });
    if (body.empty()) {
        return SendResponse(response, 400, ErrorResponse{"Request body is empty"});
    }
    const auto simulation = Engine::FromJson<SimulationRequest>(body);
    const auto fault = simulation ? ValidateSimulationRequest(*simulation) : "Invalid level JSON";
    if (fault) {
        return SendResponse(response, 400, ErrorResponse{*fault});
    }
    LogParameters(*simulation);
    SendResponse(response, 200, runner.ProcessLevel(*simulation));
}

void SimulationServer::Http::LogParameters(const SimulationRequest& request) {
    logger.Information("====== Simulation Parameters ======");
    logger.Information("Level ID: {0}", request.levelJson->levelId);
    logger.Information("Accuracy: {0}", request.accuracy);
    logger.Information("Penalty: {0}", request.penalty);
    logger.Information("Is Stable Moves: {0}", request.isStableMoves);
    logger.Information("Moves Limit: {0} - {1}", request.movesLimitFrom, request.movesLimitTo);
    logger.Information("Paywall strategy type: {0}", request.paywallStrategy);
    logger.Information("Is Lockers enabled: {0}", request.enableLockers);
    logger.Information("Use locker preset: {0}", request.useLockerPreset);
    if (request.useLockerPreset) {
        logger.Information("Locker preset entries: {0}", request.lockerPreset ? request.lockerPreset->size() : 0);
    } else {
        logger.Information("Lockers pattern range: {0} - {1}", request.lockerPatternFrom, request.lockerPatternTo);
    }
    logger.Information("===================================");
}

// ---- Running

SimulationServer::SimulationServer(Velmora::Logging::ILogger& logger)
    : m_logger(logger), m_http(std::make_unique<Http>(logger)) {
    m_http->LimitConnections();
    m_http->AddRoutes();
}

SimulationServer::~SimulationServer() { Stop(); }

int SimulationServer::Start(int port) {
    constexpr const char* allInterfaces = "0.0.0.0";
    if (port == 0) {
        port = m_http->server.bind_to_any_port(allInterfaces);
    } else if (!m_http->server.bind_to_port(allInterfaces, port)) {
        port = 0;
    }
    if (port <= 0) {
        m_logger.Error("Failed to start HTTP server: the port cannot be used");
        return 0;
    }
    m_listener = std::thread([this] { m_http->server.listen_after_bind(); });
    while (!m_http->server.is_running()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));  // The server cannot be stopped before it runs.
    }
    m_logger.Information("✓ HTTP Server started on port {0}", port);
    m_logger.Information("Available endpoints:");
    m_logger.Information("POST /simulate - Simulate level (returns processed level JSON and log)");
    m_logger.Information("GET /health - Health check");
    return port;
}

void SimulationServer::Stop() {
    if (m_listener.joinable()) {
        m_http->ending.request_stop();
        m_http->server.stop();
        m_listener.join();
        m_logger.Information("HTTP Server stopped");
    }
}

namespace {

struct TerminalLogger : Velmora::Logging::ILogger {
    bool IsEnabled(Velmora::Logging::LogLevel level) const override {
        return level >= Velmora::Logging::LogLevel::Information;
    }
    void Write(const Velmora::Logging::LogEntry& entry) override {
        if (IsEnabled(entry.level)) {
            std::printf("%s\n", entry.Message().c_str());
            std::fflush(stdout);
        }
    }
};

}

int RunSimulationServer(const Engine::Arguments& arguments) {
    const std::string text = arguments.Value("-port");
    int port = SimulationServer::DefaultPort;
    std::from_chars(text.data(), text.data() + text.size(), port);

    // Signals must be blocked before any thread is created. Then only sigwait receives them.
    sigset_t endSignals;
    sigemptyset(&endSignals);
    sigaddset(&endSignals, SIGINT);
    sigaddset(&endSignals, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endSignals, nullptr);

    TerminalLogger logger;
    SimulationServer server(logger);
    if (server.Start(port) == 0) {
        return 1;
    }
    int received = 0;
    sigwait(&endSignals, &received);
    return 0;
}

}
