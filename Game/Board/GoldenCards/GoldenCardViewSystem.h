/*
 * Declares the system that shows golden cards. It changes nothing in the logic world and reaches
 * the table, the window, the audio and the haptics through references, so all of these must
 * outlive it.
 */
#pragma once

#include "Engine/Objects/Templates.h"
#include "Game/Board/Animations/AnimationBuilders.h"
#include "Game/Board/BoardContext.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Platform/Haptics/Haptics.h"

namespace Game::Board {

class GoldenCardViewSystem : public Core::CoreSystem {
public:
    GoldenCardViewSystem(const Core::LogicWorld& logicWorld, Tabletop& table, AnimationScope animations,
                         Engine::Templates& templates, IGameWindowView& window, Services::Audio::AudioSourceManager& audio,
                         Engine::Signal<Platform::VibrationType>& haptics);

    void Initialize() override;
    void ProcessQueue() override;

private:
    /* Tells Appear whether to vibrate: cards that are golden when the system starts appear without
       vibration, later ones with it. */
    enum class Haptic : uint8_t { No, Yes };

    void Appear(Core::CardHandle cardID, Haptic haptic);
    void DecreaseHealth(Core::CardHandle cardID, int health);
    void ActivateBonus(Core::CardHandle cardID);
    /* `show` runs later, so it must capture its arguments by value. */
    void AppendAfterMagnet(Core::CardHandle cardID, std::function<void()> show);
    void HoldHammer();

    const Core::LogicWorld& m_world;
    Tabletop& m_table;
    AnimationScope m_animations;
    Engine::Templates& m_templates;
    IGameWindowView& m_window;
    Services::Audio::AudioSourceManager& m_audio;
    Engine::Signal<Platform::VibrationType>& m_haptics;
    /* True from the moment a pause is added to the hammer chain until that pause has ended. */
    bool m_isHammerHeld = false;
};

}
