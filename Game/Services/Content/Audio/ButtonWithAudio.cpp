#include "Game/Services/Content/Audio/ButtonWithAudio.h"

#include "Engine/Interface/Button.h"
#include "Engine/Objects/WorldService.h"

namespace Game::Services::Audio {

RECORD_MEMBERS(ButtonWithAudio, "ButtonWithAudio", clipType)

void ButtonWithAudio::OnAwake() {
    auto* button = Owner().Get<Engine::Button>();
    if (!button) return;
    m_clicked = button->clicked.Subscribe([this] { PlayClip(World(), clipType); });
}

void PlayClip(Engine::World& world, AudioClipType type) {
    if (auto* audio = Engine::WorldService<AudioSourceManager>::Find(world)) audio->PlayClip(type);
}

}
