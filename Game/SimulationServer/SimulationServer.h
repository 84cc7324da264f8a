#pragma once

#include <chrono>
#include <memory>
#include <thread>

#include "Modules/Logging/ILogger.h"

namespace Engine {
class Arguments;
}

namespace Game::SimulationServer {

// Deals and simulates levels for the tools that make them:
//
//     POST /simulate   a SimulationRequest, answered with a SimulationResponse
//     GET /health      whether it is there, and since when
//
// It answers everyone who can reach it, so it only runs when it is asked for. It works on one level at a time.
class SimulationServer {
public:
    static constexpr int DefaultPort = 8888;

    explicit SimulationServer(Velmora::Logging::ILogger& logger);
    ~SimulationServer();

    // Listens in the background. 0 takes any free port. Gives the port, or 0 if it could not be had.
    int Start(int port);
    void Stop();

private:
    struct Http;

    Velmora::Logging::ILogger& m_logger;
    std::unique_ptr<Http> m_http;
    std::thread m_listener;
};

// ./run --simulation-server [-port NUMBER]
int RunSimulationServer(const Engine::Arguments& arguments);

}
