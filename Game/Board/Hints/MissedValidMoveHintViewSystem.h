#pragma once

#include <set>

#include "Engine/Movement/Tween.h"
#include "Game/Board/Animations/AnimationBuilders.h"
#include "Game/Board/BoardContext.h"
#include "Game/Board/Hints/MissedValidMoveHintService.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"

namespace Game::Board {

// If the player draws a card although the previous one could have been played, the previous card and the undo button
// bounce.
class MissedValidMoveHintViewSystem : public Core::CoreSystem {
public:
    MissedValidMoveHintViewSystem(const Core::LogicWorld& logicWorld, ViewWorld& viewWorld,
                                  Core::AnimationWorld& animationWorld, AnimationScope animations, Tabletop& table,
                                  MissedValidMoveHintService& service, IGameWindowView& window,
                                  Services::Audio::AudioSourceManager& audio);

    void Initialize() override;
    void ProcessQueue() override;
    void Destroy() override { m_interrupted.End(); }

private:
    void TryMarkMissedValidMoveHint();
    void TryStartMissedValidMoveHintBounce(const CardViewEventData& arrival);
    void TriggerBounceEffects(Core::CardHandle cardID);
    void BounceUndo();
    void TryShowDescription();
    void StopBounceEffects();

    const Core::LogicWorld& m_world;
    ViewWorld& m_viewWorld;
    Core::AnimationWorld& m_animationWorld;
    AnimationScope m_animations;
    Tabletop& m_table;
    MissedValidMoveHintService& m_service;
    IGameWindowView& m_window;
    Engine::Sequence m_undoBounce;
    Services::Audio::AudioSourceManager& m_audio;
    std::set<Core::CardType> m_allowedCardTypes;
    Engine::Subscription m_interrupted;
};

}
