#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "Engine/Records/Record.h"

namespace Platform::Backend {

struct ServerSettings {
    // As the game has them: the first part of every address, and what signatures are made with.
    std::string gameEndPoint;
    std::string secret;

    std::filesystem::path accounts;       // the file that keeps the players; none: they are forgotten
    std::filesystem::path configuration;  // the file with the sections of the game's configuration
    std::filesystem::path content;        // the folder that is served as "/content"
    std::filesystem::path webShop;        // the folder of what the web shop sells

    // Whether whoever can reach it may cause trouble at "/trouble". Any web page can.
    bool takesTrouble = false;
};

// Something that goes wrong on purpose.
struct Trouble {
    std::string route;  // a part of its name, or of a file's under "content"; empty: everything
    int32_t times = 1;  // how many calls it strikes
    double delaySeconds = 0;
    int32_t status = 0;         // 0: the right answer comes, if late
    std::string code;           // of the error in the answer
    std::string body;           // instead of an answer, whatever it is
    bool expireTokens = false;  // from now on every access token given so far is refused, until it is refreshed
    RECORD(Trouble);
};

// The maker's backend, on this machine: it signs players in, keeps their progress, and says no when it should. It runs by
// itself as long as it lives and answers only programs on the same machine. With `takesTrouble` it can be given trouble from
// outside:
//
//     curl -d '{"route": "configuration", "delaySeconds": 3, "times": 5}' http://127.0.0.1:PORT/trouble
class Server {
public:
    explicit Server(const ServerSettings& settings);
    Server(const Server&) = delete;
    ~Server();

    std::string Url() const;

    void Cause(Trouble trouble);
    // Ends all trouble at once, also for those whom it holds up right now.
    void EndTrouble();

    // How many calls a route has had.
    int CallsTo(std::string_view route) const;

private:
    class State;
    std::unique_ptr<State> m_state;
};

}
