#include <algorithm>
#include <chrono>

#include "Engine/Crypto/Hash.h"
#include "Engine/Files/Files.h"
#include "Engine/Frame/Clock.h"
#include "Engine/Json/JsonReader.h"
#include "Engine/Json/JsonWriter.h"
#include "Platform/Backend/Routes.h"

namespace Platform::Backend {

namespace {

Answer Ping(Call&) { return {}; }

struct ServerTimeAnswer {
    double microtime = 0;  // Unix seconds
    RECORD(ServerTimeAnswer);
};
RECORD_MEMBERS(ServerTimeAnswer, "Platform.Backend.ServerTimeAnswer", microtime)

Answer TellTime(Call&) {
    const std::chrono::duration<double> now = Engine::SystemClock().UtcNow().time_since_epoch();
    return ServerTimeAnswer{now.count()};
}

// The time zone of this machine is used for all players.
Answer TellLocalTime(Call&) {
    const std::chrono::duration<double> now = Engine::ToLocal(Engine::SystemClock().UtcNow()).time_since_epoch();
    return ServerTimeAnswer{now.count()};
}

std::string ReadConfiguration(const World& world) { return Engine::Files::Read(world.configuration).value_or("{}"); }

// Sends the sections of the configuration file in the structure that the game expects. All players get the same
// sections.
Answer GiveConfiguration(Call& call) {
    const std::string sections = ReadConfiguration(call.world);
    try {
        Engine::JsonReader::Validate(sections);
    } catch (const Engine::JsonError& error) {
        return Error{500, "Undefined", call.world.configuration.string() + ": " + error.what()};
    }
    call.player->configHash = Engine::Crypto::Md5(sections);
    call.world.accounts.Save();

    Engine::JsonWriter writer;
    writer.StartObject();
    writer.Name("configs");
    writer.Json(sections);
    writer.Name("user");
    writer.StartObject();
    writer.Name("id");
    writer.Int(call.player->userId);
    writer.EndObject();
    for (const char* none : {"abTests", "parameterGroups"}) {
        writer.Name(none);
        writer.StartArray();
        writer.EndArray();
    }
    writer.Name("configHash");
    writer.Text(call.player->configHash);
    writer.EndObject();
    Answer answer;
    answer.data = writer.Take();
    return answer;
}

struct ChangeAnswer {
    bool isChanged = false;
    RECORD(ChangeAnswer);
};
RECORD_MEMBERS(ChangeAnswer, "Platform.Backend.ChangeAnswer", isChanged)

Answer CheckConfiguration(Call& call) {
    return ChangeAnswer{call.player->configHash != Engine::Crypto::Md5(ReadConfiguration(call.world))};
}

struct ProgressUpdate {
    Progress data;
    RECORD(ProgressUpdate);
};
RECORD_MEMBERS(ProgressUpdate, "Platform.Backend.ProgressUpdate", data)

struct ProgressStamp {
    int64_t timestamp = 0;
    RECORD(ProgressStamp);
};
RECORD_MEMBERS(ProgressStamp, "Platform.Backend.ProgressStamp", timestamp)

Answer GiveProgress(Call& call) { return call.player->progress; }

Answer GiveProgressState(Call& call) { return call.player->progress.State(); }

Answer KeepProgress(Call& call) {
    Progress update = call.Read<ProgressUpdate>().data;
    if (update.progress.empty()) return Error{400, "ApiValidationException", "progress is missing"};
    Progress& kept = call.player->progress;
    const int64_t before = kept.timestamp;
    kept = std::move(update);
    // Each save gets a later timestamp than the previous one, even within the same second. The game takes saves with
    // equal timestamps for the same save.
    kept.timestamp = std::max(UnixSeconds(), before + 1);
    call.world.accounts.Save();
    return ProgressStamp{kept.timestamp};
}

struct LoggedEvent {
    std::string bundle_id;
    std::string platform;
    std::string event_time;
    std::string user_id;
    std::string appsflyer_id;
    std::string event_name;
    std::string event_value;
    std::string app_version;
    std::string event_uuid;
    RECORD(LoggedEvent);
};
RECORD_MEMBERS(LoggedEvent, "Platform.Backend.LoggedEvent", bundle_id, platform, event_time, user_id, appsflyer_id,
               event_name, event_value, app_version, event_uuid)

struct LoggedEvents {
    std::vector<LoggedEvent> events;
    RECORD(LoggedEvents);
};
RECORD_MEMBERS(LoggedEvents, "Platform.Backend.LoggedEvents", events)

Answer LogEvents(Call& call) {
    const auto events = call.Read<LoggedEvents>().events;
    for (const LoggedEvent& event : events) {
        if (event.event_name.empty() || event.event_uuid.empty()) {
            return Error{400, "ApiValidationException", "an event has no name, or no id"};
        }
    }
    for (const LoggedEvent& event : events) call.world.events.Add(event.event_uuid, Engine::ToJson(event));
    return {};
}

}

std::span<const Route> GameRoutes() {
    static constexpr Route Table[] = {
        {"api/health/ping", Access::Anyone, &Ping},
        {"api/health/ping-with-auth", Access::Player, &Ping},
        {"api/server-time", Access::Anyone, &TellTime},
        {"api/server-time/local", Access::Player, &TellLocalTime},
        {"api/configuration", Access::Player, &GiveConfiguration},
        {"api/configuration-change/check", Access::Player, &CheckConfiguration},
        {"api/event/log", Access::Player, &LogEvents},
        {"api/user-progress/get", Access::Player, &GiveProgress},
        {"api/user-progress/get-state", Access::Player, &GiveProgressState},
        {"api/user-progress/update", Access::Player, &KeepProgress},
    };
    return Table;
}

}
