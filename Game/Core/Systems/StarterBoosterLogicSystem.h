#pragma once

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Systems {

// Hides the magnet and the hammer in the stock when a level starts, and carries out what they do when the player drops
// them: see StarterBoosterHelper.
class StarterBoosterLogicSystem : public CoreSystem {
public:
    StarterBoosterLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext);

    void Initialize() override;
    void ProcessQueue() override;

private:
    void AddStarterBoosterToStock(CardType starterBoosterType);
    int ComputeStarterBoosterInsertIndex(size_t stockCardsCount, CardType starterBoosterType) const;

    void HandleMagnetRequest(const CardEventData& request);
    void HandleHammerRequest(const CardEventData& request);
    void SendStarterBoosterPlaceResult(const CardEventData& request, bool isSuccessful);

    // Putting the booster down.
    struct PlacedMagnet {
        std::optional<CardHandle> cardToPull;
    };
    std::optional<PlacedMagnet> TryPlaceMagnet(const CardEventData& request);
    bool TryPlaceHammer(const CardEventData& request);
    void MoveBooster(CardHandle boosterID, ContainerHandle targetID);

    // What it is going to do.
    std::optional<StarterBoosterEventData> TryUseMagnet(CardHandle magnetID, const PlacedMagnet& placed) const;
    std::optional<StarterBoosterEventData> TryUseHammer(CardHandle hammerID) const;
    std::optional<StarterBoosterEventData> TryUseOnLocker(CardHandle boosterID) const;

    // Doing it.
    void ApplyMagnetCompletely(StarterBoosterEventData data);
    void ApplyHammerCompletely(const StarterBoosterEventData& data);
    bool TryExtractFlyingCardFromDeck(CardHandle cardID, ContainerHandle containerID, uint16_t position);
    bool TryApplyMagnetFollowUpAction(const StarterBoosterEventData& data);
    bool TryApplyMagnetPuzzlePair(const StarterBoosterEventData& data);
    bool TryApplyHammerFollowUpAction(const StarterBoosterEventData& data);
    bool TryApplyLockerOnlyFollowUpAction(const StarterBoosterEventData& data);
    void ReplaceMagnet(ContainerHandle containerID, CardHandle cardID);
    void SendFollowUp(const StarterBoosterEventData& data);
    void TryDispatchMagnetPuzzleMergeEvent(const StarterBoosterEventData& data);
    void TryCompleteCategory(ContainerHandle containerID);

    CardHandle MakeWholeWord(const Levels::CardDto& dto, CardHandle categoryCardID);

    // Renumbers the cards of a container and gives each the state that its place demands.
    void RebuildContainer(ContainerHandle containerID);
    bool LiesAt(CardHandle cardID, ContainerHandle containerID, uint16_t position) const;
    CardState GetSourcePrevCardLogicalState(ContainerHandle containerID, uint16_t position) const;

    LogicWorld& m_world;
    StableArray<CardEntity>& m_cards;
    StableArray<ContainerEntity>& m_containers;
    const LogicDataContext& m_logicContext;
};

}
