#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "Engine/Records/Record.h"

namespace Platform::Backend {

struct ServerSettings {
    // `gameEndPoint` and `secret` must be the same as in the game.
    std::string gameEndPoint;  // the first part of the path of every route
    std::string secret;        // the key of the signatures

    std::filesystem::path accounts;       // the file with the accounts; empty: they are not saved
    std::filesystem::path configuration;  // the file with the sections of the game's configuration
    std::filesystem::path content;        // the folder that is served as "/content"
    std::filesystem::path webShop;        // the folder with the offers of the web shop

    // Whether testers can cause faults by requests to "/trouble". Off by default, because any web page that is open on
    // this machine could send such requests, too.
    bool allowsFaults = false;
};

// A fault that testers cause on purpose.
struct SimulatedFault {
    std::string route;  // a part of the name of the route or file; empty: all of them
    int32_t times = 1;  // how many calls are affected
    double delaySeconds = 0;
    int32_t status = 0;         // 0: the usual answer, after the delay
    std::string code;           // the error code in the answer
    std::string body;           // replaces the answer if `status` is set; may be invalid JSON
    bool expireTokens = false;  // makes all current access tokens invalid
    RECORD(SimulatedFault);
};

// The game's backend as a server on this machine. It signs players in, stores their progress and rejects invalid
// requests. It runs on its own threads until it is destroyed, and accepts connections only from this machine. With
// `allowsFaults`, testers can cause faults from outside:
//
//     curl -d '{"route": "configuration", "delaySeconds": 3, "times": 5}' http://127.0.0.1:PORT/trouble
class Server {
public:
    explicit Server(const ServerSettings& settings);
    Server(const Server&) = delete;
    ~Server();

    std::string Url() const;

    void SimulateFault(SimulatedFault fault);
    // Also ends the delay of calls that are waiting.
    void EndFaults();

    // The number of calls to a route or file, such as "content/level.json".
    int CallsTo(std::string_view route) const;

private:
    class State;
    std::unique_ptr<State> m_state;
};

}
