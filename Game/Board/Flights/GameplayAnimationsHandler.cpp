#include "Game/Board/Flights/GameplayAnimationsHandler.h"

#include "Engine/Movement/Properties.h"
#include "Engine/Scene/ParticleRenderer.h"

namespace Game::Board {

using Engine::Object;
using Engine::Vector2;

namespace {

constexpr float KeyFlightDuration = 0.5f;
constexpr float JokerFlightDuration = 0.3f;
constexpr float FlightRise = 2;
constexpr float SparklesDuration = 0.6f;

}

Engine::Tween GameplayAnimationsHandler::Fly(Object& object, const AnimationSignalData& data, float seconds) {
    object.SetWorldPosition(data.from);
    const Vector2 middle = (data.from + data.to) / 2 + Vector2{0, FlightRise};
    return m_tweens.Along(Engine::WorldPositionOf(object), {middle, data.to}, seconds).Eased(Engine::Ease::OutQuad);
}

void GameplayAnimationsHandler::KeyCollectedAnimation(const AnimationSignalData& data) {
    if (data.stopAnim) return StopKeyAnimation();
    Object& key = m_templates.Create("Board/Lockers/Key", m_board, {{"picture", data.sprite}});
    std::erase_if(m_keys, [](const auto& known) { return !known; });
    m_keys.push_back(key);
    Fly(key, data, KeyFlightDuration).OnComplete([this, &key, arrive = data.onComplete] {
        key.Find("Key")->SetActive(false);
        key.Find("Trail")->Get<Engine::ParticleRenderer>()->Stop();
        key.Find("Arrival")->SetActive(true);
        m_tweens.Call(key, SparklesDuration, [&key] { key.Destroy(); });
        if (arrive) arrive();
    });
}

void GameplayAnimationsHandler::StopKeyAnimation() {
    for (const auto& key : std::exchange(m_keys, {})) {
        if (key) key->Destroy();
    }
}

void GameplayAnimationsHandler::WildJokerUsedAnimation(const AnimationSignalData& data) {
    StopWildJokerUsedAnimation();
    if (data.stopAnim) return;
    Object& joker = m_templates.Create("Board/FlyingJoker", m_board);
    m_jokerFlight = Fly(joker, data, JokerFlightDuration).OnComplete([&joker, arrive = data.onComplete] {
        joker.Destroy();
        if (arrive) arrive();
    });
}

}
