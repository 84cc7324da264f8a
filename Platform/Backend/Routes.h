#pragma once

#include <filesystem>
#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "Engine/Records/RecordJson.h"
#include "Platform/Backend/Accounts.h"
#include "Platform/Backend/EventLog.h"
#include "Platform/Backend/Sessions.h"

// What the backend can be asked. A route is a function and a line in a table:
//
//     Answer Ping(Call&) { return {}; }
//
//     constexpr Route Routes[] = {
//         {"api/health/ping", Access::Anyone, &Ping},
//
// The signature of a call has been checked before, and so has the token of a player. Routes run one at a time.
namespace Platform::Backend {

// Everything the backend remembers.
struct World {
    Accounts accounts;
    Sessions sessions;
    EventLog events;
    // The file with the sections of the game's configuration, read anew each time.
    std::filesystem::path configuration;
    // The folder of everything that can be downloaded.
    std::filesystem::path content;
    // The folder of what the web shop sells, and the address at which its pages begin.
    std::filesystem::path webShop;
    std::string webShopUrl;
    // Accounts that one and the same player turned out to have, and now may merge.
    std::vector<std::pair<int32_t, int32_t>> conflicts;
};

struct Call {
    World& world;
    std::string_view route;
    std::string_view content;   // a JSON object
    Account* player = nullptr;  // who is calling, where the route is for players

    // The content as a record of the route's own.
    template <class Record>
    Record Read() const {
        return Engine::FromJson<Record>(content).value_or(Record());
    }
};

// Why a call failed. The codes are those that the game knows.
struct Error {
    int status;
    std::string code;
    std::string message;
};

struct Answer {
    Answer() = default;
    Answer(Error failure) : error(std::move(failure)) {}
    template <class Record>
        requires requires { Record::Describe(); }
    Answer(const Record& record) : data(Engine::ToJson(record)) {}

    int status = 200;
    std::string data = "{}";
    std::optional<Error> error;
};

enum class Access : uint8_t { Anyone, Player };

struct Route {
    std::string_view name;
    Access access;
    Answer (*function)(Call& call);
};

// One table for each file of routes.
std::span<const Route> AccountRoutes();
std::span<const Route> GameRoutes();
std::span<const Route> AssetRoutes();
std::span<const Route> WebShopRoutes();

int64_t UnixSeconds();

}
