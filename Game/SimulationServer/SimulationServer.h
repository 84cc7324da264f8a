#pragma once

#include <chrono>
#include <memory>
#include <thread>

#include "Modules/Logging/ILogger.h"

namespace Engine {
class Arguments;
}

namespace Game::SimulationServer {

// HTTP server that deals and simulates levels, for the tools that create levels:
//
//     POST /simulate   expects a SimulationRequest, returns a SimulationResponse
//     GET /health      returns the status and the uptime
//
// The server has no access control, so it only runs when it is started explicitly. It processes one level at a time.
class SimulationServer {
public:
    static constexpr int DefaultPort = 8888;

    explicit SimulationServer(Velmora::Logging::ILogger& logger);
    ~SimulationServer();

    // Listens in the background. If `port` is 0, any free port is used. Returns the port, or 0 if it is not available.
    int Start(int port);
    void Stop();

private:
    struct Http;

    Velmora::Logging::ILogger& m_logger;
    std::unique_ptr<Http> m_http;
    std::thread m_listener;
};

// Runs the server until SIGINT or SIGTERM: ./run --simulation-server [-port NUMBER]
int RunSimulationServer(const Engine::Arguments& arguments);

}
