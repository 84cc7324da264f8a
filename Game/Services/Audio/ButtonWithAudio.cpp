#include "Game/Services/Audio/ButtonWithAudio.h"

#include "Engine/Interface/Button.h"
#include "Engine/Objects/World.h"

namespace Game::Services::Audio {

RECORD_MEMBERS(ButtonWithAudio, "ButtonWithAudio", clipType)

void ButtonWithAudio::OnAwake() {
    auto* button = Owner().Get<Engine::Button>();
    if (!button) return;
    m_clicked = button->clicked.Subscribe([this] { PlayClip(World(), clipType); });
}

void PlayClip(Engine::World& world, AudioClipType type) {
    const Engine::Object* place = world.Root().Find(SoundOutlet::Place);
    if (const auto* outlet = place ? place->Get<SoundOutlet>() : nullptr) outlet->audio.PlayClip(type);
}

}
