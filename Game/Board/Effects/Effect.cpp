#include "Game/Board/Effects/Effect.h"

namespace Game::Board {

RECORD_MEMBERS(Effect, "Effect", animator)

Effect& Effect::On(std::string_view event, std::function<void()> callback) {
    m_callbacks.push_back({std::string(event), std::move(callback)});
    return *this;
}

void Effect::OnEnable() {
    m_events = animator->event.Subscribe([this](const Engine::ClipEvent& event) {
        for (const Callback& callback : m_callbacks) {
            if (callback.event == event.name) callback.call();
        }
    });
    m_tweens.Call(Owner(), animator->Current().length, [this] { Owner().Destroy(); });
}

}
