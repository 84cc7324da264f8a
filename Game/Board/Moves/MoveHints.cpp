#include "Game/Board/Moves/MoveHints.h"

#include "Game/Core/Rules/CardPlacementHelper.h"
#include "Game/Core/Rules/StarterBoosterHelper.h"

namespace Game::Board {

using Core::CardEntity;
using Core::CardState;
using Core::ContainerEntity;
using Core::ContainerType;

namespace {

constexpr std::string_view MoveHintsWordToWord = "MoveHints/WordToWord";
constexpr std::string_view MoveHintsWordToHome = "MoveHints/WordToHome";
constexpr std::string_view MoveHintsWordToCategory = "MoveHints/WordToCategory";
constexpr std::string_view MoveHintsCategoryToWord = "MoveHints/CategoryToWord";
constexpr std::string_view WildJokerHint = "Tutorial/Hint7";
constexpr std::string_view WildJokerStackHint = "Tutorial/Hint8";
constexpr std::string_view LockedDragHint = "MoveHints/Lockers1";
constexpr std::string_view MoveToLockedHint = "MoveHints/Lockers2";
constexpr std::string_view MoveJokerToLockedHint = "MoveHints/Lockers3";
constexpr std::string_view MovePuzzleToHomeHint = "MoveHints/PuzzleCard1";
constexpr std::string_view MovePuzzleToCardHint = "MoveHints/PuzzleCard2";
constexpr std::string_view MovePuzzleToDiffPuzzleHint = "MoveHints/PuzzleCard3";
constexpr std::string_view MovePuzzleToStockPuzzleHint = "MoveHints/PuzzleCard4";
constexpr std::string_view MoveCardToPuzzleHint = "MoveHints/PuzzleCard5";
constexpr std::string_view MovePuzzleToLockedHint = "MoveHints/PuzzleCard6";
constexpr std::string_view BoosterOnJokerHint = "MoveHints/StarterBooster1";
constexpr std::string_view BoosterCannotBeUsedHereHint = "MoveHints/StarterBooster2";
constexpr std::string_view MagnetCategoryOnFieldHint = "MoveHints/StarterBooster3";
constexpr std::string_view HammerFoundationHint = "MoveHints/StarterBooster4";
constexpr std::string_view MagnetCategoryAlreadyOnFieldHint = "MoveHints/StarterBooster5";
constexpr std::string_view MoveOrderedCardToCardHint = "MoveHints/Ordered1";
constexpr std::string_view MoveOrderedCategoryHint = "MoveHints/Ordered2";

using Hint = std::optional<MoveHint>;

Hint Say(std::string_view text) { return MoveHint{.text = text}; }

Hint FindBoosterHint(const Core::LogicWorld& world, const Core::LogicDataContext& context, const CardEntity& card,
                     const ContainerEntity& target) {
    if (card.IsHammer() && target.containerType == ContainerType::Home) return Say(HammerFoundationHint);
    if (target.IsEmpty()) return Say(BoosterCannotBeUsedHereHint);
    const CardEntity& top = world.cardEntities[target.cardList.back()];
    if (top.IsJoker()) return Say(BoosterOnJokerHint);
    if (card.IsHammer()) return {};
    if (target.containerType == ContainerType::PlayStack && top.IsCategoryCard() &&
        !Core::StarterBoosterHelper::IsActiveLockerCard(target.cardList.back(), world.lockerEntities)) {
        return Say(MagnetCategoryOnFieldHint);
    }
    const auto search = Core::StarterBoosterHelper::FindMagnetTarget(world, target, context.GetMagnetSearchSequence());
    if (search.targetCardID) return {};
    return Say(Core::StarterBoosterHelper::IsNextOrderedTargetLocked(world, search) ? MoveToLockedHint
                                                                                    : MagnetCategoryAlreadyOnFieldHint);
}

Hint FindHomeHint(const Core::LogicWorld& world, const CardEntity& card, const ContainerEntity& target,
                  const ContainerEntity& source, Look look) {
    if (card.IsJoker()) return Say(WildJokerHint);
    if (card.IsPuzzleCard()) return Say(MovePuzzleToHomeHint);
    if (target.IsEmpty()) return card.IsCategoryCard() ? Hint() : Say(MoveHintsWordToHome);
    if (look == Look::New) return {};
    const auto check = Core::CardPlacementHelper::EvaluateHomePlacement(card, target, source, world.cardEntities);
    if (!check.validCategory || check.IsOrderMatched()) return {};
    return MoveHint{MoveOrderedCardToCardHint, AnalyticsParamType::HomeWrongOrder};
}

Hint FindPlayStackHint(const CardEntity& card, const CardEntity& top, Look look) {
    const bool isLocked = top.HasFlag(CardState::Locked);
    if (card.IsPuzzleCard()) {
        return Say(top.IsPuzzleCard() ? MovePuzzleToDiffPuzzleHint
                   : isLocked         ? MovePuzzleToLockedHint
                                      : MovePuzzleToCardHint);
    }
    if (top.IsPuzzleCard()) return Say(MoveCardToPuzzleHint);
    if (isLocked) return Say(card.IsJoker() ? MoveJokerToLockedHint : MoveToLockedHint);

    const bool isSameCategory = card.categoryCardID == top.categoryCardID;
    if (isSameCategory && look == Look::Classic &&
        !Core::CardPlacementHelper::EvaluatePlayStackPlacement(card, top).IsOrderMatched()) {
        return card.IsCategoryCard() ? MoveHint{MoveOrderedCategoryHint, AnalyticsParamType::CategoryWrongStart}
                                     : MoveHint{MoveOrderedCardToCardHint, AnalyticsParamType::WordWrongOrder};
    }
    if (top.IsCategoryCard()) return Say(MoveHintsWordToCategory);
    if (isSameCategory) return {};
    return Say(card.IsCategoryCard() ? MoveHintsCategoryToWord : MoveHintsWordToWord);
}

}

Hint FindMoveHint(const Core::LogicWorld& world, const Core::LogicDataContext& context, const Core::CardEventData& move,
                  Look look) {
    const CardEntity& card = world.cardEntities[move.cardID];
    const ContainerEntity& target = world.containerEntities[move.targetContainerID];
    if (card.IsMagnet() || card.IsHammer()) {
        if (const Hint hint = FindBoosterHint(world, context, card, target)) return hint;
    }
    if (card.containerID == move.targetContainerID) return {};
    if (target.containerType == ContainerType::Home) {
        return FindHomeHint(world, card, target, world.containerEntities[move.sourceContainerID], look);
    }
    if (target.IsEmpty()) return {};
    const CardEntity& top = world.cardEntities[target.cardList.back()];
    if (target.containerType == ContainerType::PlayStack) return FindPlayStackHint(card, top, look);
    const bool arePuzzles = card.IsPuzzleCard() && top.IsPuzzleCard();
    return target.containerType == ContainerType::Waste && arePuzzles ? Say(MovePuzzleToStockPuzzleHint) : Hint();
}

Hint FindTouchHint(const Core::LogicWorld& world, Core::CardHandle cardID) {
    const CardEntity& card = world.cardEntities[cardID];
    if (card.logicalState == CardState::Invisible || card.HasFlag(CardState::Hidden)) return {};
    const auto& list = world.containerEntities[card.containerID].cardList;
    for (auto other = list.rbegin(); other != list.rend(); ++other) {
        const CardEntity& reason = world.cardEntities[*other];
        if (reason.HasFlag(CardState::Hidden)) continue;
        if (reason.HasFlag(CardState::Locked)) return Say(LockedDragHint);
        if (reason.IsJoker()) return Say(WildJokerStackHint);
    }
    return {};
}

}
