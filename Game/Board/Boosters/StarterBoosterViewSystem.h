#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Engine/Objects/Templates.h"
#include "Game/Board/Effects/Effect.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Platform/Haptics/Haptics.h"

namespace Game::Board {

// Plays the animations of the magnet and the hammer. The rules have already moved the cards, so this system holds them
// back until the magnet pulls or the hammer hits. It must therefore run before CardViewSystem, which lays out the cards.
class StarterBoosterViewSystem : public Core::CoreSystem {
public:
    // `flights` has a later AnimationOrder than `animations`. So a card that was hit by a hammer plays its other
    // animations before it flies away.
    StarterBoosterViewSystem(Core::LogicWorld& logicWorld, Tabletop& table, AnimationScope animations,
                             AnimationScope flights, Engine::Templates& templates,
                             Services::Audio::AudioSourceManager& audio, Engine::Signal<Platform::VibrationType>& haptics);

    void Initialize() override {}
    void ProcessQueue() override;
    void ProcessFrame() override;
    void Destroy() override { StopAll(); }

private:
    // A booster that the player has placed, until its animations are over.
    struct Use {
        Core::StarterBoosterEventData data;
        Engine::Vector2 place;  // world position of the booster
        std::vector<Core::CardHandle> heldBack;
        std::optional<Core::CardHandle> covered;
        Engine::Handle<Effect> effect;
        int flying = 0;
        bool isShown = false;
        bool hasHit = false;
        bool isOver = false;  // the player can go on, although the effect may still be visible
    };
    using UsePointer = std::shared_ptr<Use>;

    void UseMagnet(const Core::StarterBoosterEventData& data);
    std::optional<Core::CardHandle> FindCovered(const Core::StarterBoosterEventData& data) const;
    void ShowMagnet(const UsePointer& use);
    void Pull(const UsePointer& use, Core::CardHandle cardID);

    void UseHammer(const Core::StarterBoosterEventData& data);
    void ShowHammer(const UsePointer& use);
    void Hit(Use& use);

    // Holds back the booster's card and the `others`. Moves the booster's card to its place and then calls `show`.
    UsePointer Begin(const Core::StarterBoosterEventData& data, std::vector<Core::CardHandle> others,
                     void (StarterBoosterViewSystem::*show)(const UsePointer&));
    Effect& ShowEffect(const Use& use, const char* effect);
    void Fly(const UsePointer& use, Core::CardHandle cardID, Engine::Vector2 place, const CardTravel& travel);
    void Release(Use& use, Core::CardHandle cardID);
    void End(Use& use);
    void StopAll();

    bool JoinsHalves(const Core::StarterBoosterEventData& data) const;
    bool IsOnLocker(const Core::StarterBoosterEventData& data) const;

    Core::LogicWorld& m_world;
    Tabletop& m_table;
    AnimationScope m_animations;
    AnimationScope m_flights;
    Engine::Templates& m_templates;
    Services::Audio::AudioSourceManager& m_audio;
    Engine::Signal<Platform::VibrationType>& m_haptics;
    std::vector<UsePointer> m_uses;
};

}
