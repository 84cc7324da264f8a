#include "Game/Testers/ServerTimeMgui.h"

#include <cmath>
#include <iomanip>
#include <sstream>

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/TextField.h"
#include "Engine/Objects/Templates.h"
#include "Engine/Objects/World.h"
#include "Game/Services/Foundation/Time/LocalServerTimeProvider.h"
#include "Game/Services/Foundation/Time/ServerTimeAndReachabilityProvider.h"
#include "Game/Testers/Cheats.h"
#include "Modules/Utils/TimeText.h"

namespace Game::Testers {

using namespace Engine;
using namespace std::chrono;
using Velmora::Utils::WriteTime;

static constexpr const char* Parts[] = {"Year", "Month", "Day", "Hour", "Minute"};

static std::string Written(UtcTime time) { return WriteTime(time, "%Y-%m-%d %H:%M:%S"); }

TimeCheatTarget ServerTimeCheatTarget(Container& services) {
    auto& clock = services.Get<Services::Time::ServerTimeAndReachabilityProvider>();
    return {"Server Time Cheats",
            "Server UTC",
            [&clock] { return clock.SyncedUtcTime(); },
            [&clock] { return clock.ShiftServerTime(); },
            [&clock](Ticks shift) { clock.SetShiftServerTime(shift); },
            [&clock] { return clock.ForceUpdateServerTimeAsync(); }};
}

TimeCheatTarget LocalServerTimeCheatTarget(Container& services) {
    auto& clock = services.Get<Services::Time::LocalServerTimeProvider>();
    return {"Local Server Time Cheats",
            "Server Local",
            [&clock]() -> std::optional<UtcTime> {
                const auto time = clock.LocalServerTime();
                return time ? std::optional(UtcTime(time->time_since_epoch())) : std::nullopt;
            },
            [&clock] { return clock.ShiftLocalServerTime(); },
            [&clock](Ticks shift) { clock.SetShiftLocalServerTime(shift); },
            [&clock] { return clock.ForceUpdateLocalServerTimeAsync(); }};
}

ServerTimeMgui& ServerTimeMgui::Create(Container& services, TimeCheatTarget target) {
    Object& object = services.Get<Templates>().Create("Testers/ServerTime", services.Get<Engine::World>().Root());
    object.SetName("ServerTimeCheatsMgui");
    return object.Add<ServerTimeMgui>(services, std::move(target));
}

ServerTimeMgui::ServerTimeMgui(Container& services, TimeCheatTarget target)
    : ServiceUser(services), m_target(std::move(target)) {}

Object& ServerTimeMgui::Find(const char* path) const { return *Owner().Find(std::string("SafeArea/Panel/") + path); }

void ServerTimeMgui::On(const char* button, std::function<void()> press) {
    m_events.Bind(Find(button).Get<Button>()->clicked, std::move(press));
}

void ServerTimeMgui::SetLabelText(const char* label, const std::string& text) const {
    auto& shown = *Find(label).Get<Label>();
    if (shown.text != text) shown.SetText(text);
}

void ServerTimeMgui::OnAwake() {
    SetLabelText("Ribbon", m_target.title);
    SetLabelText("Known/Custom", "Custom " + m_target.timeLabel + " time");
    On("Close", [this] { Owner().Destroy(); });
    On("Collapse", [this] { Collapse(); });
    On("Unknown/Sync", [this] { Get<Tester>().Start(m_target.forceSync()); });
    On("Known/Others/ForceSync", [this] { Get<Tester>().Start(m_target.forceSync()); });
    On("Known/Others/Reset", [this] { m_target.setShift(Ticks(0)); });
    On("Known/Apply", [this] { Apply(); });
    const auto steps = [this](const std::string& unit, Ticks step) {
        On(("Known/" + unit + "/Less").c_str(), [this, step] { Step(-step); });
        On(("Known/" + unit + "/More").c_str(), [this, step] { Step(step); });
    };
    steps("Seconds", seconds(1));
    steps("Minutes", minutes(1));
    steps("Hours", hours(1));
    steps("Days", days(1));
    m_events.Bind(Get<Frame>().OnPhase(FramePhase::Update, [this] { Update(); }));
    Update();
}

void ServerTimeMgui::Update() {
    const auto time = m_target.time();
    Find("Known").SetActive(time && !m_isCollapsed);
    Find("Unknown").SetActive(!time && !m_isCollapsed);
    if (!time) return;
    const Ticks shift = m_target.shift();
    SetLabelText("Known/Real", m_target.timeLabel + ": " + Written(*time - shift));
    std::ostringstream moved;
    moved << "Shift (seconds): " << std::setprecision(15) << std::round(duration<double>(shift).count() * 100) / 100;
    SetLabelText("Known/Shift", moved.str());
    SetLabelText("Known/Shifted", m_target.timeLabel + " with shift: " + Written(*time));
    if (!std::exchange(m_isFilled, true)) Fill(*time);
}

void ServerTimeMgui::Step(Ticks step) {
    m_target.setShift(m_target.shift() + step);
    if (const auto time = m_target.time()) Fill(*time);
}

void ServerTimeMgui::Fill(UtcTime time) {
    std::istringstream parts(WriteTime(time, "%Y %m %d %H %M"));
    for (const char* part : Parts) {
        std::string text;
        parts >> text;
        Find((std::string("Known/Parts/") + part + "/Field").c_str()).Get<TextField>()->SetText(text);
    }
    SetLabelText("Known/Fault", "");
}

void ServerTimeMgui::Apply() {
    int values[std::size(Parts)] = {};
    for (size_t i = 0; i < std::size(Parts); ++i) {
        const std::string& text = Find((std::string("Known/Parts/") + Parts[i] + "/Field").c_str()).Get<TextField>()->Text();
        if (text.empty()) return SetLabelText("Known/Fault", "All fields are required");
        values[i] = std::stoi(text);  // a field takes four digits at most
    }
    const auto [year, month, day, hour, minute] = values;
    const year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                              std::chrono::day(static_cast<unsigned>(day))};
    if (year < 1 || !date.ok() || hour > 23 || minute > 59) return SetLabelText("Known/Fault", "Invalid date/time");

    const UtcTime wanted = sys_days(date) + hours(hour) + minutes(minute);
    const auto time = m_target.time();
    if (!time) return;
    m_target.setShift(wanted - (*time - m_target.shift()));
    Fill(wanted);
}

void ServerTimeMgui::Collapse() {
    m_isCollapsed = !m_isCollapsed;
    Find("").Get<Area>()->size.y = m_isCollapsed ? 220 : 1440;
    Find("").Get<Area>()->anchor = m_isCollapsed ? Anchor{{0.5f, 1}, {0.5f, 1}} : Anchor{};
    Find("").Get<Area>()->offset.y = m_isCollapsed ? -190 : -20;
    Find("Collapse").Get<Label>()->SetText(m_isCollapsed ? "Expand" : "Collapse");
    Update();
}

}
