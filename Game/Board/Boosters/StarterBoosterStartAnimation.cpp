#include "Game/Board/Boosters/StarterBoosterStartAnimation.h"

#include "Engine/Movement/Properties.h"

namespace Game::Board {

using Engine::Vector2;
using Services::Audio::AudioClipType;

RECORD_MEMBERS(StarterBoosterStartAnimation, "StarterBoosterStartAnimation", animator, cards, magnet, hammer)

namespace {

constexpr float BoosterFlightDuration = 0.4f;
constexpr Vector2 Aside{1.7f, 0};

}

Engine::Task<bool> StarterBoosterStartAnimation::Play(Boosters boosters, Services::Audio::AudioSourceManager& audio) {
    if (!boosters.isMagnetEnabled && !boosters.isHammerEnabled) co_return true;
    const bool areBoth = boosters.isMagnetEnabled && boosters.isHammerEnabled;
    magnet->SetActive(boosters.isMagnetEnabled);
    magnet->SetPosition(areBoth ? -Aside : Vector2());
    hammer->SetActive(boosters.isHammerEnabled);
    hammer->SetPosition(areBoth ? Aside : Vector2());
    cards->SetPosition(Vector2());
    m_onAddedToStock = std::move(boosters.onAddedToStock);
    m_isSkipped = false;

    const auto events = animator->event.Subscribe([&](const Engine::ClipEvent& event) {
        if (event.name == "OnStarterBoosterAppeared") audio.PlayClip(AudioClipType::StarterBoosterAppear);
        if (event.name == "OnStarterBoosterFly") {
            audio.PlayClip(AudioClipType::StarterBoosterFly);
            m_tweens.To(Engine::WorldPositionOf(*cards), boosters.stock, BoosterFlightDuration)
                .Eased(Engine::Ease::InQuad)
                .WhileActive();
            for (auto* card : {magnet.Get(), hammer.Get()}) {
                m_tweens.To(Engine::PositionOf(*card), {}, BoosterFlightDuration).Eased(Engine::Ease::InQuad).WhileActive();
            }
        }
        if (event.name == "OnStarterBoosterAddedToStock") AddToStock();
    });
    Owner().SetActive(true);
    const bool hasEnded = co_await animator->PlayToEnd("Appear");
    Owner().SetActive(false);
    co_return hasEnded || m_isSkipped;
}

void StarterBoosterStartAnimation::Skip() {
    if (!Owner().IsActive()) return;
    m_isSkipped = true;
    AddToStock();
    animator->Stop();
}

void StarterBoosterStartAnimation::AddToStock() {
    if (const auto add = std::exchange(m_onAddedToStock, {})) add();
}

}
