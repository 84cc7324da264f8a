#include "Game/Core/Systems/StarterBoosterLogicSystem.h"

#include "Game/Core/Rules/ContainerCardStateHelper.h"
#include "Game/Core/Rules/StarterBoosterHelper.h"

namespace Game::Core::inline Systems {

using enum CardState;

StarterBoosterLogicSystem::StarterBoosterLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext)
    : m_world(logicWorld), m_cards(logicWorld.cardEntities), m_containers(logicWorld.containerEntities),
      m_logicContext(logicContext) {}

// ---- Adding the boosters to the stock

void StarterBoosterLogicSystem::Initialize() {
    // A restored level already contains its boosters.
    for (uint16_t i = 0; i < m_cards.Length(); ++i) {
        if (m_cards[i].IsMagnet()) {
            m_world.magnetCardEntities.push_back({i});
        } else if (m_cards[i].IsHammer()) {
            m_world.hammerCardEntities.push_back({i});
        }
    }
    if (m_world.magnetCardEntities.empty() && m_logicContext.IsBoosterAvailable(BoosterType::Magnet)) {
        AddStarterBoosterToStock(CardType::Magnet);
    }
    if (m_world.hammerCardEntities.empty() && m_logicContext.IsBoosterAvailable(BoosterType::Hammer)) {
        AddStarterBoosterToStock(CardType::Hammer);
    }
}

void StarterBoosterLogicSystem::AddStarterBoosterToStock(CardType starterBoosterType) {
    const bool isMagnet = starterBoosterType == CardType::Magnet;
    const CardHandle boosterID = m_cards.Add({.logicalState = Stock, .cardType = starterBoosterType});
    (isMagnet ? m_world.magnetCardEntities : m_world.hammerCardEntities).push_back(boosterID);
    m_world.cardMap.Add(boosterID, std::string(isMagnet ? LogicWorld::MagnetID : LogicWorld::HammerID));

    auto& stockList = m_containers[LogicWorld::StockID].cardList;
    stockList.insert(stockList.begin() + ComputeStarterBoosterInsertIndex(stockList.size(), starterBoosterType), boosterID);
    RebuildContainer(LogicWorld::StockID);
}

// The same level and seed always give the same position in the stock.
int StarterBoosterLogicSystem::ComputeStarterBoosterInsertIndex(size_t stockCardsCount, CardType starterBoosterType) const {
    if (stockCardsCount == 0) {
        return 0;
    }
    const auto levelId = static_cast<uint32_t>(m_logicContext.levelData->meta.levelId);
    const uint32_t mixed = ((levelId * 397) ^ static_cast<uint32_t>(starterBoosterType)) * 397;
    return static_cast<int>((mixed ^ m_logicContext.starterBooster.placementSeed) % (stockCardsCount + 1));
}

// ---- Requests

void StarterBoosterLogicSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (event != CardEvent::OnCardPlaceRequest) {
            continue;
        }
        const CardEntity& card = m_cards[payload.cardID];
        if (card.IsMagnet() && m_logicContext.IsBoosterAvailable(BoosterType::Magnet)) {
            HandleMagnetRequest(payload);
        } else if (card.IsHammer() && m_logicContext.IsBoosterAvailable(BoosterType::Hammer)) {
            HandleHammerRequest(payload);
        }
    }
}

void StarterBoosterLogicSystem::HandleMagnetRequest(const CardEventData& request) {
    const auto placed = TryPlaceMagnet(request);
    SendStarterBoosterPlaceResult(request, placed.has_value());
    const auto data = placed ? TryUseMagnet(request.cardID, *placed) : std::nullopt;
    if (!data) {
        return;
    }
    ApplyMagnetCompletely(*data);
    if (!m_world.isSimulation) {
        m_world.starterBoosterSwapEventQueue.Add(StarterBoosterEvent::OnMagnetUsed, *data);
    }
}

void StarterBoosterLogicSystem::HandleHammerRequest(const CardEventData& request) {
    const bool isPlaced = TryPlaceHammer(request);
    SendStarterBoosterPlaceResult(request, isPlaced);
    auto data = isPlaced ? TryUseHammer(request.cardID) : std::nullopt;
    if (!data) {
        return;
    }
    data->prevSourceCardLogicalState =
        GetSourcePrevCardLogicalState(data->sourceContainerID, data->sourcePositionInContainer);
    ApplyHammerCompletely(*data);
    if (!m_world.isSimulation) {
        m_world.starterBoosterSwapEventQueue.Add(StarterBoosterEvent::OnHammerUsed, *data);
    } else if (data->isLockerInteraction) {
        // In the real level, the board sends this event after the hit animation.
        m_world.starterBoosterSwapEventQueue.Add(StarterBoosterEvent::OnHammerHitLocker, *data);
    }
}

void StarterBoosterLogicSystem::SendStarterBoosterPlaceResult(const CardEventData& request, bool isSuccessful) {
    m_world.cardSwapEventQueue.Add(CardEvent::OnCardPlaced, {.cardID = request.cardID,
                                                             .sourceContainerID = request.sourceContainerID,
                                                             .targetContainerID = request.targetContainerID,
                                                             .sourcePosition = request.sourcePosition,
                                                             .isActionSuccessful = isSuccessful,
                                                             .isPrimaryMoveAction = request.isPrimaryMoveAction,
                                                             .isNeutralForStreak = true});
}

// ---- Placing the booster

std::optional<StarterBoosterLogicSystem::PlacedMagnet> StarterBoosterLogicSystem::TryPlaceMagnet(
    const CardEventData& request) {
    const ContainerEntity& source = m_containers[request.sourceContainerID];
    const ContainerEntity& target = m_containers[request.targetContainerID];
    if (source.containerType != ContainerType::Waste || source.IsEmpty() || source.cardList.back() != request.cardID) {
        return std::nullopt;
    }
    const auto placement = StarterBoosterHelper::CanPlaceMagnet(m_world, m_cards[request.cardID], target,
                                                                m_logicContext.GetMagnetSearchSequence());
    if (!placement.isAllowed) {
        return std::nullopt;
    }
    const CardHandle coveredID = target.cardList.back();
    CardEntity& covered = m_cards[coveredID];
    if (!StarterBoosterHelper::IsActiveLockerCard(coveredID, m_world.lockerEntities) && !covered.IsPuzzleCard()) {
        if (target.containerType != ContainerType::Home) {
            covered.logicalState = Available | Under | PlayStack;
        } else {
            covered.logicalState = covered.IsCategoryCard() ? HomeCategory | Under : Under;
        }
    }
    MoveBooster(request.cardID, request.targetContainerID);
    return PlacedMagnet{placement.targetCardID};
}

bool StarterBoosterLogicSystem::TryPlaceHammer(const CardEventData& request) {
    const ContainerEntity& source = m_containers[request.sourceContainerID];
    const ContainerEntity& target = m_containers[request.targetContainerID];
    if (source.IsEmpty() || source.cardList.back() != request.cardID ||
        !StarterBoosterHelper::CanPlaceHammer(m_world, m_cards[request.cardID], target)) {
        return false;
    }
    const CardHandle coveredID = target.cardList.back();
    if (!StarterBoosterHelper::IsActiveLockerCard(coveredID, m_world.lockerEntities)) {
        m_cards[coveredID].logicalState = PlayStack | Under;
    }
    MoveBooster(request.cardID, request.targetContainerID);
    return true;
}

void StarterBoosterLogicSystem::MoveBooster(CardHandle boosterID, ContainerHandle targetID) {
    CardEntity& booster = m_cards[boosterID];
    auto& sourceList = m_containers[booster.containerID].cardList;
    ContainerEntity& target = m_containers[targetID];
    sourceList.pop_back();
    if (!sourceList.empty()) {
        m_cards[sourceList.back()].logicalState = Available | Above;
    }
    booster.containerID = targetID;
    booster.containerType = target.containerType;
    booster.positionInContainer = static_cast<uint16_t>(target.cardList.size());
    booster.logicalState = target.containerType == ContainerType::Home ? Above : Available | Above;
    target.cardList.push_back(boosterID);
}

// ---- Determining the effect

std::optional<StarterBoosterEventData> StarterBoosterLogicSystem::TryUseMagnet(CardHandle magnetID,
                                                                               const PlacedMagnet& placed) const {
    if (const auto onLocker = TryUseOnLocker(magnetID)) {
        return onLocker;
    }
    if (!placed.cardToPull) {
        return std::nullopt;
    }
    const auto cardsCount = [this](ContainerHandle containerID) {
        return static_cast<uint16_t>(m_containers[containerID].cardList.size());
    };
    const CardEntity& magnet = m_cards[magnetID];
    const CardEntity& pulled = m_cards[*placed.cardToPull];
    StarterBoosterEventData data{.boosterCardID = magnetID,
                                 .targetCardID = *placed.cardToPull,
                                 .sourceContainerID = pulled.containerID,
                                 .targetContainerID = magnet.containerID,
                                 .sourcePositionInContainer = pulled.positionInContainer,
                                 .sourceContainerCardsCount = cardsCount(pulled.containerID)};

    const auto otherHalfID = m_logicContext.levelData->layout.FindPuzzleCard(pulled.puzzleID)
                                 ? StarterBoosterHelper::FindMatchingPuzzleHalf(m_world, data.targetCardID)
                                 : std::nullopt;
    if (otherHalfID && pulled.containerID != magnet.containerID && m_cards[*otherHalfID].containerID != magnet.containerID) {
        const CardEntity& otherHalf = m_cards[*otherHalfID];
        data.secondTargetCardID = *otherHalfID;
        data.secondSourceContainerID = otherHalf.containerID;
        data.secondSourcePositionInContainer = otherHalf.positionInContainer;
        data.secondSourceContainerCardsCount = cardsCount(otherHalf.containerID);
        data.isPuzzlePair = true;
    } else if (const auto keys = StarterBoosterHelper::FindLockerInteractionByKeyCard(m_world, data.targetCardID)) {
        data.lockerID = keys->lockerID;
        data.keyID = keys->keyID;
        data.targetPositionInContainer = magnet.positionInContainer;
        data.targetContainerCardsCount = cardsCount(magnet.containerID);
        data.isLockerInteraction = true;
    }
    return data;
}

std::optional<StarterBoosterEventData> StarterBoosterLogicSystem::TryUseHammer(CardHandle hammerID) const {
    if (const auto onLocker = TryUseOnLocker(hammerID)) {
        return onLocker;
    }
    const ContainerHandle containerID = m_cards[hammerID].containerID;
    const auto& list = m_containers[containerID].cardList;
    if (list.size() < 2 || list.back() != hammerID) {
        return std::nullopt;
    }
    const CardHandle hitID = list[list.size() - 2];
    return StarterBoosterEventData{
        .boosterCardID = hammerID,
        .targetCardID = hitID,
        .sourceContainerID = containerID,
        .targetContainerID = LogicWorld::StockID,
        .sourcePositionInContainer = m_cards[hitID].positionInContainer,
        .sourceContainerCardsCount = static_cast<uint16_t>(list.size()),
        .targetPositionInContainer = 0,
        .targetContainerCardsCount = static_cast<uint16_t>(m_containers[LogicWorld::StockID].cardList.size() + 1)};
}

// The effect of a booster that was dropped on a locked card: it fetches a key for the locker.
std::optional<StarterBoosterEventData> StarterBoosterLogicSystem::TryUseOnLocker(CardHandle boosterID) const {
    const ContainerHandle containerID = m_cards[boosterID].containerID;
    const auto& list = m_containers[containerID].cardList;
    if (list.size() < 2) {
        return std::nullopt;
    }
    const CardHandle lockedID = list[list.size() - 2];
    const auto interaction = StarterBoosterHelper::FindDirectLockerInteraction(m_world, lockedID);
    if (!interaction) {
        return std::nullopt;
    }
    const uint16_t position = m_cards[lockedID].positionInContainer;
    const auto cardsCount = static_cast<uint16_t>(list.size());
    return StarterBoosterEventData{.boosterCardID = boosterID,
                                   .targetCardID = lockedID,
                                   .lockerID = interaction->lockerID,
                                   .keyID = interaction->keyID,
                                   .sourceContainerID = containerID,
                                   .targetContainerID = containerID,
                                   .sourcePositionInContainer = position,
                                   .sourceContainerCardsCount = cardsCount,
                                   .targetPositionInContainer = position,
                                   .targetContainerCardsCount = cardsCount,
                                   .isLockerInteraction = true};
}

// ---- Applying the effect

void StarterBoosterLogicSystem::ApplyMagnetCompletely(StarterBoosterEventData data) {
    const CardState prevState = GetSourcePrevCardLogicalState(data.sourceContainerID, data.sourcePositionInContainer);
    const bool wasExtracted =
        TryExtractFlyingCardFromDeck(data.targetCardID, data.sourceContainerID, data.sourcePositionInContainer);
    if (data.isPuzzlePair) {
        if (wasExtracted && data.secondSourceContainerID == data.sourceContainerID &&
            data.sourcePositionInContainer < data.secondSourcePositionInContainer) {
            --data.secondSourcePositionInContainer;
        }
        TryExtractFlyingCardFromDeck(data.secondTargetCardID, data.secondSourceContainerID,
                                     data.secondSourcePositionInContainer);
    }
    if (!TryApplyMagnetFollowUpAction(data)) {
        return;
    }
    if (data.isLockerInteraction) {
        m_world.starterBoosterSwapEventQueue.Add(StarterBoosterEvent::OnMagnetLockerInteraction, data);
    }
    if (data.isPuzzlePair) {
        SendKeyOfHalf(data.boosterCardID, data.targetCardID);
        SendKeyOfHalf(data.boosterCardID, data.secondTargetCardID);
    }
    if (!StarterBoosterHelper::IsDirectLockerInteraction(data, m_world.lockerEntities)) {
        data.prevSourceCardLogicalState = prevState;
        SendFollowUp(data);
    }
    TryDispatchMagnetPuzzleMergeEvent(data);
    TryCompleteCategory(data.targetContainerID);
}

void StarterBoosterLogicSystem::ApplyHammerCompletely(const StarterBoosterEventData& data) {
    const bool isApplied =
        data.isLockerInteraction ? TryApplyLockerOnlyFollowUpAction(data) : TryApplyHammerFollowUpAction(data);
    if (isApplied && !data.isLockerInteraction) {
        SendFollowUp(data);
    }
}

// Removes a card that the magnet pulls out of the stock or the waste. The card keeps its old `containerID` until
// TryApplyMagnetFollowUpAction places it.
bool StarterBoosterLogicSystem::TryExtractFlyingCardFromDeck(CardHandle cardID, ContainerHandle containerID,
                                                             uint16_t position) {
    ContainerEntity& container = m_containers[containerID];
    const bool isDeck = container.containerType == ContainerType::Stock || container.containerType == ContainerType::Waste;
    if (!isDeck || !LiesAt(cardID, containerID, position)) {
        return false;
    }
    container.cardList.erase(container.cardList.begin() + position);
    RebuildContainer(containerID);
    m_world.cardSwapEventQueue.Add(CardEvent::OnCardPlaced, {.cardID = cardID,
                                                             .sourceContainerID = containerID,
                                                             .targetContainerID = containerID,
                                                             .sourcePosition = position,
                                                             .isActionSuccessful = true,
                                                             .isStarterBoosterFollowUp = true});
    return true;
}

bool StarterBoosterLogicSystem::TryApplyMagnetFollowUpAction(const StarterBoosterEventData& data) {
    if (StarterBoosterHelper::IsDirectLockerInteraction(data, m_world.lockerEntities)) {
        return TryApplyLockerOnlyFollowUpAction(data);
    }
    if (data.isPuzzlePair) {
        return TryApplyMagnetPuzzlePair(data);
    }
    const CardEntity& pulled = m_cards[data.targetCardID];
    const auto& targetList = m_containers[data.targetContainerID].cardList;
    if (pulled.IsMagnet() || pulled.IsHammer() || targetList.empty() || targetList.back() != data.boosterCardID ||
        pulled.containerID != data.sourceContainerID) {
        return false;
    }
    if (LiesAt(data.targetCardID, data.sourceContainerID, data.sourcePositionInContainer)) {
        auto& sourceList = m_containers[data.sourceContainerID].cardList;
        sourceList.erase(sourceList.begin() + data.sourcePositionInContainer);
        RebuildContainer(data.sourceContainerID);
    }
    ReplaceMagnet(data.targetContainerID, data.targetCardID);
    return true;
}

// Pulls both halves of a word at once. They land as one card.
bool StarterBoosterLogicSystem::TryApplyMagnetPuzzlePair(const StarterBoosterEventData& data) {
    const auto& targetList = m_containers[data.targetContainerID].cardList;
    const CardEntity& firstHalf = m_cards[data.targetCardID];
    const Levels::CardDto* dto = m_logicContext.levelData->layout.FindPuzzleCard(firstHalf.puzzleID);
    if (!dto || targetList.empty() || targetList.back() != data.boosterCardID ||
        firstHalf.containerID != data.sourceContainerID ||
        m_cards[data.secondTargetCardID].containerID != data.secondSourceContainerID) {
        return false;
    }
    const auto takeAway = [this](CardHandle halfID, ContainerHandle containerID) {
        auto& list = m_containers[containerID].cardList;
        if (std::erase(list, halfID) > 0) {
            RebuildContainer(containerID);
        }
        m_cards[halfID].logicalState = Invisible;
    };
    takeAway(data.targetCardID, data.sourceContainerID);
    takeAway(data.secondTargetCardID, data.secondSourceContainerID);
    ReplaceMagnet(data.targetContainerID, MakeWholeWord(*dto, m_cards[data.targetCardID].categoryCardID));
    return true;
}

bool StarterBoosterLogicSystem::TryApplyHammerFollowUpAction(const StarterBoosterEventData& data) {
    const CardEntity& hit = m_cards[data.targetCardID];
    auto& sourceList = m_containers[data.sourceContainerID].cardList;
    if (hit.IsMagnet() || hit.IsHammer() || hit.containerID != data.sourceContainerID || sourceList.size() < 2 ||
        sourceList.back() != data.boosterCardID || sourceList[sourceList.size() - 2] != data.targetCardID) {
        return false;
    }
    sourceList.resize(sourceList.size() - 2);
    RebuildContainer(data.sourceContainerID);
    m_cards[data.boosterCardID].logicalState = Invisible;

    auto& stockList = m_containers[data.targetContainerID].cardList;
    stockList.insert(stockList.begin(), data.targetCardID);
    RebuildContainer(data.targetContainerID);
    return true;
}

bool StarterBoosterLogicSystem::TryApplyLockerOnlyFollowUpAction(const StarterBoosterEventData& data) {
    auto& list = m_containers[data.sourceContainerID].cardList;
    if (list.empty() || list.back() != data.boosterCardID) {
        return false;
    }
    list.pop_back();
    m_cards[data.boosterCardID].logicalState = Invisible;
    RebuildContainer(data.sourceContainerID);
    return true;
}

void StarterBoosterLogicSystem::ReplaceMagnet(ContainerHandle containerID, CardHandle cardID) {
    CardHandle& top = m_containers[containerID].cardList.back();
    m_cards[top].logicalState = Invisible;
    top = cardID;
    RebuildContainer(containerID);
}

// ---- Sending events

void StarterBoosterLogicSystem::SendFollowUp(const StarterBoosterEventData& data) {
    m_world.starterBoosterSwapEventQueue.Add(StarterBoosterEvent::OnFollowUpPlaceApplied, data);

    CardEventData event{.cardID = data.targetCardID,
                        .sourceContainerID = data.sourceContainerID,
                        .targetContainerID = data.targetContainerID,
                        .sourcePosition = data.sourcePositionInContainer,
                        .isActionSuccessful = true,
                        .isStarterBoosterFollowUp = true};
    if (!data.isPuzzlePair) {
        m_world.cardSwapEventQueue.Add(CardEvent::OnCardPlaced, event);
        return;
    }
    event.cardID = m_containers[data.targetContainerID].cardList.back();
    event.puzzlePart1CardID = data.targetCardID;
    event.puzzlePart2CardID = data.secondTargetCardID;
    event.activatedCardType = ActivatedCardType::Puzzle;
    m_world.cardSwapEventQueue.Add(CardEvent::OnCardPlaced, event);
    m_world.cardSwapEventQueue.Add(CardEvent::OnCardPlaced, {.cardID = data.secondTargetCardID,
                                                             .sourceContainerID = data.secondSourceContainerID,
                                                             .targetContainerID = data.secondSourceContainerID,
                                                             .sourcePosition = data.secondSourcePositionInContainer,
                                                             .isActionSuccessful = true,
                                                             .isStarterBoosterFollowUp = true});
}

// Sends the event that collects the key of a puzzle half, if it has one. Both halves of a word can have a key.
void StarterBoosterLogicSystem::SendKeyOfHalf(CardHandle magnetID, CardHandle halfID) {
    if (const auto keys = StarterBoosterHelper::FindLockerInteractionByKeyCard(m_world, halfID)) {
        m_world.starterBoosterSwapEventQueue.Add(StarterBoosterEvent::OnMagnetLockerInteraction,
                                                 {.boosterCardID = magnetID,
                                                  .targetCardID = halfID,
                                                  .lockerID = keys->lockerID,
                                                  .keyID = keys->keyID,
                                                  .isLockerInteraction = true});
    }
}

// If a puzzle half was pulled onto its other half, replaces both with the whole word.
void StarterBoosterLogicSystem::TryDispatchMagnetPuzzleMergeEvent(const StarterBoosterEventData& data) {
    const ContainerEntity& container = m_containers[data.targetContainerID];
    if (container.containerType != ContainerType::PlayStack || container.cardList.size() < 2) {
        return;
    }
    const CardHandle topHalfID = container.cardList[container.cardList.size() - 1];
    const CardHandle lowerHalfID = container.cardList[container.cardList.size() - 2];
    const Levels::CardDto* dto = PuzzleCardHelper::IsMatchingPair(m_cards[topHalfID], m_cards[lowerHalfID])
                                     ? m_logicContext.levelData->layout.FindPuzzleCard(m_cards[topHalfID].puzzleID)
                                     : nullptr;
    if (!dto) {
        return;
    }
    const CardHandle wholeID = MakeWholeWord(*dto, m_cards[topHalfID].categoryCardID);
    auto& list = m_containers[data.targetContainerID].cardList;
    m_cards[topHalfID].logicalState = Invisible;
    m_cards[lowerHalfID].logicalState = Invisible;
    list.resize(list.size() - 2);
    list.push_back(wholeID);
    RebuildContainer(data.targetContainerID);
    m_world.cardSwapEventQueue.Add(CardEvent::OnCardPlaced, {.cardID = wholeID,
                                                             .sourceContainerID = data.sourceContainerID,
                                                             .targetContainerID = data.targetContainerID,
                                                             .puzzlePart1CardID = topHalfID,
                                                             .puzzlePart2CardID = lowerHalfID,
                                                             .activatedCardType = ActivatedCardType::Puzzle,
                                                             .isActionSuccessful = true,
                                                             .isStarterBoosterFollowUp = true});
}

void StarterBoosterLogicSystem::TryCompleteCategory(ContainerHandle containerID) {
    const ContainerEntity& container = m_containers[containerID];
    if (container.containerType != ContainerType::Home || container.IsEmpty() ||
        container.PlacedCardsCountAtHome() < m_cards[container.cardList.front()].wordsRequired) {
        return;
    }
    const CardHandle categoryCardID = container.cardList.front();
    m_world.cardSwapEventQueue.Add(CardEvent::OnCategoryCompleted, {.cardID = categoryCardID,
                                                                    .sourceContainerID = m_cards[categoryCardID].containerID,
                                                                    .targetContainerID = containerID,
                                                                    .isActionSuccessful = true,
                                                                    .isPrimaryMoveAction = true,
                                                                    .isStarterBoosterFollowUp = true});
}

// ---- Helpers

CardHandle StarterBoosterLogicSystem::MakeWholeWord(const Levels::CardDto& dto, CardHandle categoryCardID) {
    auto wholeID = m_world.cardMap.Find(dto.cardID);
    if (!wholeID) {
        wholeID = m_cards.Add({});
        m_world.cardMap.Add(*wholeID, dto.cardID);
    }
    CardEntity& whole = m_cards[*wholeID];
    whole.puzzleID = 0;
    whole.categoryCardID = categoryCardID;
    whole.cardType = CardType::Word;
    whole.order = static_cast<uint16_t>(dto.order);
    whole.logicalState = Available | Above;
    return *wholeID;
}

void StarterBoosterLogicSystem::RebuildContainer(ContainerHandle containerID) {
    const ContainerEntity& container = m_containers[containerID];
    const auto& list = container.cardList;
    for (size_t position = 0; position < list.size(); ++position) {
        CardEntity& card = m_cards[list[position]];
        card.positionInContainer = static_cast<uint16_t>(position);
        card.containerID = containerID;
        card.containerType = container.containerType;
        card.logicalState = ContainerCardStateHelper::ComputeCardState(card, container.containerType, position, list.size());
    }
    if (container.containerType != ContainerType::PlayStack) {
        return;
    }
    // Cards below a joker cannot be picked up. Neither can a covered joker.
    const auto topJoker =
        std::find_if(list.rbegin(), list.rend(), [this](CardHandle cardID) { return m_cards[cardID].IsJoker(); });
    for (auto covered = topJoker; covered != list.rend(); ++covered) {
        CardEntity& card = m_cards[*covered];
        if (covered != list.rbegin() && !card.HasFlag(Hidden)) {
            card.logicalState &= ~Available;
        }
    }
}

bool StarterBoosterLogicSystem::LiesAt(CardHandle cardID, ContainerHandle containerID, uint16_t position) const {
    const auto& list = m_containers[containerID].cardList;
    return position < list.size() && list[position] == cardID;
}

CardState StarterBoosterLogicSystem::GetSourcePrevCardLogicalState(ContainerHandle containerID, uint16_t position) const {
    const auto& list = m_containers[containerID].cardList;
    return position == 0 || position >= list.size() ? Invisible : m_cards[list[position - 1]].logicalState;
}

}
