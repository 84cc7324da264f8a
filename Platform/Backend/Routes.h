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

// The requests that the backend can answer. Each route is a function and a row in a table:
//
//     Answer Ping(Call&) { return {}; }
//
//     constexpr Route Routes[] = {
//         {"api/health/ping", Access::Anyone, &Ping},
//     };
//
// The signature of a POST request and the access token of a player are checked before the route is called. Routes run
// one at a time.
namespace Platform::Backend {

// The state of the backend.
struct World {
    Accounts accounts;
    Sessions sessions;
    EventLog events;
    // The file with the sections of the game's configuration. It is read again for each request.
    std::filesystem::path configuration;
    // The folder of everything that can be downloaded.
    std::filesystem::path content;
    // The folder with the offers and the payment page of the web shop.
    std::filesystem::path webShop;
    // The URL of an order's payment page is this text followed by the order's `purchaseId`.
    std::string webShopUrl;
    // Pairs of accounts that belong to the same player and may be merged.
    std::vector<std::pair<int32_t, int32_t>> conflicts;
};

struct Call {
    World& world;
    std::string_view route;
    std::string_view content;   // a JSON object
    Account* player = nullptr;  // the caller's account; null if the route is open to anyone

    // The content as a record, with default values if it cannot be parsed.
    template <class Record>
    Record Read() const {
        return Engine::FromJson<Record>(content).value_or(Record());
    }
};

// The reason why a call failed. `code` must be one of the codes that the game knows.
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
