#pragma once

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Systems {

// Adds magnet and hammer cards to the stock if the player has chosen them for the level. Applies their effects when the
// player drops them on a card.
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

    // Placing the booster.
    struct PlacedMagnet {
        std::optional<CardHandle> cardToPull;  // nullopt if the magnet was dropped on a locked card
    };
    std::optional<PlacedMagnet> TryPlaceMagnet(const CardEventData& request);
    bool TryPlaceHammer(const CardEventData& request);
    void MoveBooster(CardHandle boosterID, ContainerHandle targetID);

    // Determining the effect.
    std::optional<StarterBoosterEventData> TryUseMagnet(CardHandle magnetID, const PlacedMagnet& placed) const;
    std::optional<StarterBoosterEventData> TryUseHammer(CardHandle hammerID) const;
    std::optional<StarterBoosterEventData> TryUseOnLocker(CardHandle boosterID) const;

    // Applying the effect.
    void ApplyMagnetCompletely(StarterBoosterEventData data);
    void ApplyHammerCompletely(const StarterBoosterEventData& data);
    bool TryExtractFlyingCardFromDeck(CardHandle cardID, ContainerHandle containerID, uint16_t position);
    bool TryApplyMagnetFollowUpAction(const StarterBoosterEventData& data);
    bool TryApplyMagnetPuzzlePair(const StarterBoosterEventData& data);
    bool TryApplyHammerFollowUpAction(const StarterBoosterEventData& data);
    bool TryApplyLockerOnlyFollowUpAction(const StarterBoosterEventData& data);
    void ReplaceMagnet(ContainerHandle containerID, CardHandle cardID);
    void SendFollowUp(const StarterBoosterEventData& data);
    void SendKeyOfHalf(CardHandle magnetID, CardHandle halfID);
    void TryDispatchMagnetPuzzleMergeEvent(const StarterBoosterEventData& data);
    void TryCompleteCategory(ContainerHandle containerID);

    CardHandle MakeWholeWord(const Levels::CardDto& dto, CardHandle categoryCardID);

    // Updates the positions and states of all cards in a container.
    void RebuildContainer(ContainerHandle containerID);
    bool LiesAt(CardHandle cardID, ContainerHandle containerID, uint16_t position) const;
    CardState GetSourcePrevCardLogicalState(ContainerHandle containerID, uint16_t position) const;

    LogicWorld& m_world;
    StableArray<CardEntity>& m_cards;
    StableArray<ContainerEntity>& m_containers;
    const LogicDataContext& m_logicContext;
};

}
