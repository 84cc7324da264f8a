#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/EventBinder.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Objects/Component.h"

namespace Game::Testers {

struct TimeCheatTarget {
    std::string title;
    std::string timeLabel;
    std::function<std::optional<Engine::UtcTime>()> time;  // including the shift; empty until the server has answered
    std::function<Engine::Ticks()> shift;
    std::function<void(Engine::Ticks)> setShift;
    std::function<Engine::Task<>()> forceSync;
};
TimeCheatTarget ServerTimeCheatTarget(Engine::Container& services);
// The game itself doesn't use the local server time.
TimeCheatTarget LocalServerTimeCheatTarget(Engine::Container& services);

// A window that shows a clock. Testers can shift its time by steps, enter a time, or reset it.
class ServerTimeMgui : public Engine::Component, Engine::ServiceUser {
public:
    static ServerTimeMgui& Create(Engine::Container& services, TimeCheatTarget target);

    ServerTimeMgui(Engine::Container& services, TimeCheatTarget target);

protected:
    void OnAwake() override;

private:
    Engine::Object& Find(const char* path) const;
    void On(const char* button, std::function<void()> press);
    void SetLabelText(const char* label, const std::string& text) const;
    void Update();
    void Step(Engine::Ticks step);
    void Fill(Engine::UtcTime time);
    void Apply();
    void Collapse();

    const TimeCheatTarget m_target;
    bool m_isCollapsed = false;
    bool m_isFilled = false;
    Engine::EventBinder m_events;
};

}
