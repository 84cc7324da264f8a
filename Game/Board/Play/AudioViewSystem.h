#pragma once

#include "Game/Board/World/ViewWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"

namespace Game::Board {

// Plays the sounds that start with an event on the board. Sounds that start during an animation are played by the
// system that shows the animation.
class AudioViewSystem : public Core::CoreSystem {
public:
    AudioViewSystem(const Core::LogicWorld& logicWorld, const ViewWorld& viewWorld,
                    Services::Audio::AudioSourceManager& audio)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_audio(audio) {}

    void Initialize() override {}
    void ProcessQueue() override;

private:
    void PlayFor(Core::CardEvent event, const Core::CardEventData& payload);
    void PlayForPlacement(const Core::CardEventData& placement);
    void PlayFor(CardViewEvent event, const CardViewEventData& payload);
    void PlayFor(Core::LockerEvent event);

    const Core::LogicWorld& m_world;
    const ViewWorld& m_viewWorld;
    Services::Audio::AudioSourceManager& m_audio;
};

}
