/*
 * Flattens a running level into a LevelSaveDto and builds a LevelDto back from one. On the way
 * out, settings come from the LevelDto, progress comes from the game state and the session, and
 * each card is gathered from several entity tables that refer to it by its handle. On the way
 * back, the fields are sorted into the nested parts of a LevelDto, and missing optionals become
 * empty values. The saved outcome, the paid restore count and the starter boosters have no place
 * in a LevelDto, so a caller that needs them must read them from the save itself.
 */
#include "Game/Core/Levels/LevelStateHandler.h"

#include "Game/Core/Levels/GoldenCardHelper.h"

namespace Game::Core::Levels::LevelStateHandler {

// Joins what the card, container, key, locker and golden card tables know about one card.
// `containerID` is used as an index without a check, so it must be valid for each card, even one
// that is out of play. `puzzleID` and `order` are narrowed to one byte and must not exceed 255:
// 256 would be saved as 0.
static CardSaveDto MakeCardSave(const LogicWorld& world, CardHandle cardID) {
    const CardEntity& card = world.cardEntities[cardID];
    const bool isHelper = card.IsJoker() || card.IsMagnet() || card.IsHammer();
    CardSaveDto save{.cardID = world.cardMap.IdOf(cardID),
                     .categoryID = isHelper ? "" : world.cardMap.IdOf(card.categoryCardID),
                     .wordsRequired = card.wordsRequired,
                     .positionInContainer = card.positionInContainer,
                     .containerIdx = world.containerEntities[card.containerID].containerIdx,
                     .cardType = card.cardType,
                     .containerType = card.containerType,
                     .puzzleID = static_cast<uint8_t>(card.puzzleID),
                     .order = static_cast<uint8_t>(card.order),
                     .logicalState = card.logicalState};

    // The link to a card is stored in the key, not in the card, so the table has to be searched. A
    // card without a key keeps a count of 0 and LockerType::None.
    const auto key = std::ranges::find(world.keyEntities, cardID, &KeyEntity::cardID);
    if (key != world.keyEntities.end()) {
        save.keyCount = static_cast<uint8_t>(key->keyCount);
        save.keyType = key->keyType;
    }
    // Keys and lockers share `keyCount`, so the record can describe only one of them per card. If
    // a card had both, the locker's number would win because it is written last.
    const auto locker = std::ranges::find(world.lockerEntities, cardID, &LockerEntity::cardID);
    if (locker != world.lockerEntities.end()) {
        save.keyCount = static_cast<uint8_t>(locker->keysRequired);
        save.keysCollected = static_cast<uint8_t>(locker->keysCollected);
        save.lockerType = locker->lockerType;
    }
    // Cards without an entry keep health 0, which means not golden.
    if (const auto* golden = world.goldenCardEntities.TryGetValue(cardID)) {
        save.goldenHealth = golden->health;
    }
    return save;
}

// Progress is taken from `world` and `session`; `level.stats` is not read. Bonus golden cards
// combine two sources: 2 already counted in `level` and 1 counted in the world are saved as 3.
LevelSaveDto CreateLevelSaveDtoFromState(const LevelDto& level, const StarterBoosterLevelRuntimeData& starterBooster,
                                         const LogicWorld& world, const SessionState& session) {
    const GameStateEntity& gameState = world.gameState;
    // A lose reason is saved only in the Lose state, so a reason that is still set in any other
    // state does not get into the save.
    const bool isLost = gameState.currentState == GameplayState::Lose;
    // The initialisers must keep the member order of LevelSaveDto, or this does not compile.
    // `isLevelFailed` goes before the state: a failed level in the Lose state is saved as Failed,
    // not as Lost. Both card lists start as empty vectors instead of nullopt because the loops
    // below dereference them.
    LevelSaveDto save{
        .levelId = level.meta.levelId,
        .slotsDefault = level.gameplay.slotsDefault,
        .slotsRewarded = level.gameplay.slotsRewarded,
        .movesLimit = level.gameplay.movesLimit,
        .totalCategories = level.gameplay.totalCategories,
        .stockSize = level.gameplay.stockSize,
        .accuracy = level.gameplay.accuracy,
        .penalty = level.gameplay.penalty,
        .isRandom = level.meta.isRandom,
        .isStableMoves = level.gameplay.isStableMoves,
        .tutorialType = level.meta.tutorialType,
        .levelOutcome = gameState.isLevelFailed ? LevelOutcome::Failed : MapToOutcome(gameState.currentState),
        .playStacksSize = level.layout.playStacksSize,
        .allCards = std::vector<CardSaveDto>{},
        .currentSteps = gameState.currentSteps,
        .movesCount = gameState.movesCount,
        .categoriesCompleted = gameState.categoriesCompleted,
        .playedTime = session.playedTime,
        .bundleHash = level.meta.bundleHash,
        .paywallLevelSeed = level.meta.paywallLevelSeed,
        .levelType = level.gameplay.levelType,
        .lockersLevelSeed = level.meta.lockersLevelSeed,
        .lockerPattern = level.meta.lockerPattern,
        .difficulty = level.gameplay.difficulty,
        .puzzleCards = std::vector<CardSaveDto>{},
        .goldenCardLevel = {.totalGoldenCards = static_cast<uint8_t>(level.goldenCardLevel.totalGoldenCards),
                            .bonusActivatedGoldenCards = static_cast<uint8_t>(
                                level.goldenCardLevel.bonusActivatedGoldenCards +
                                GoldenCardHelper::BonusActivatedGoldenCardCount(world.goldenCardEntities.Values()))},
        .paidRestoreCount = session.paidRestoreCount,
        .visualFeedbackShows = session.visualFeedbackShows,
        .loseReason = isLost ? gameState.loseReason : LoseReason::None,
        .starterBoosters = {.isMagnetAvailable = std::ranges::any_of(world.cardEntities, &CardEntity::IsMagnet),
                            .isHammerAvailable = std::ranges::any_of(world.cardEntities, &CardEntity::IsHammer),
                            .shouldSpendMove = starterBooster.shouldSpendMove,
                            .magnetSearchSequence = starterBooster.magnetSearchSequence},
    };
    // Cards are saved in the order of their handles, not by container. Their place on the board is
    // therefore known only from the container type, index and position in each record.
    for (uint16_t i = 0; i < world.cardEntities.Length(); ++i) {
        save.allCards->push_back(MakeCardSave(world, {i}));
    }
    // The whole words come from the layout, and only their ID, puzzle ID and order are kept. The
    // other members have their defaults in the save.
    for (const CardDto& card : level.layout.puzzleCards) {
        save.puzzleCards->push_back({.cardID = card.cardID,
                                     .puzzleID = static_cast<uint8_t>(card.puzzleId),
                                     .order = static_cast<uint8_t>(card.order)});
    }
    return save;
}

// CardSaveDto has no `id` and no `icon`, so these keep their defaults, 0 and false, after loading.
// A missing card or category ID becomes an empty string.
static CardDto RestoreCard(const CardSaveDto& save) {
    return {.puzzleId = save.puzzleID,
            .order = save.order,
            .cardID = save.cardID.value_or(""),
            .categoryID = save.categoryID.value_or(""),
            .wordsRequired = save.wordsRequired,
            .positionInContainer = save.positionInContainer,
            .containerIdx = save.containerIdx,
            .keyCount = save.keyCount,
            .keysCollected = save.keysCollected,
            .cardType = save.cardType,
            .containerType = save.containerType,
            .logicalState = save.logicalState,
            .keyType = save.keyType,
            .lockerType = save.lockerType,
            .goldenHealth = save.goldenHealth};
}

// `stats` gets the saved progress as it is, so a level with a limit of 30 and 12 moves left
// continues with 12.
LevelDto ConvertFromSaveDto(const LevelSaveDto& save) {
    LevelDto level{
        .meta = {.levelId = save.levelId,
                 .bundleHash = save.bundleHash.value_or(""),
                 .paywallLevelSeed = save.paywallLevelSeed,
                 .lockersLevelSeed = save.lockersLevelSeed,
                 .lockerPattern = save.lockerPattern,
                 .tutorialType = save.tutorialType,
                 .isRandom = save.isRandom},
        .gameplay = {.slotsDefault = save.slotsDefault,
                     .slotsRewarded = save.slotsRewarded,
                     .totalCategories = save.totalCategories,
                     .stockSize = save.stockSize,
                     .movesLimit = save.movesLimit,
                     .accuracy = save.accuracy,
                     .penalty = save.penalty,
                     .isStableMoves = save.isStableMoves,
                     .difficulty = save.difficulty,
                     .levelType = save.levelType},
        .layout = {.playStacksSize = save.playStacksSize.value_or(std::vector<int32_t>{})},
        .stats = {.currentSteps = save.currentSteps,
                  .movesCount = save.movesCount,
                  .categoriesCompleted = save.categoriesCompleted,
                  .playedTime = save.playedTime,
                  .visualFeedbackShows = save.visualFeedbackShows,
                  .loseReason = save.loseReason},
        .goldenCardLevel = {.totalGoldenCards = save.goldenCardLevel.totalGoldenCards,
                            .bonusActivatedGoldenCards = save.goldenCardLevel.bonusActivatedGoldenCards},
    };
    // Pairs of pointers let one loop fill both lists inside `save` and `level` without copying
    // them first.
    for (const auto& [saved, cards] :
         {std::pair(&save.allCards, &level.layout.allCards), std::pair(&save.puzzleCards, &level.layout.puzzleCards)}) {
        // A list that is missing from the save leaves the cards empty and is not an error here.
        if (*saved) {
            std::ranges::transform(**saved, std::back_inserter(*cards), RestoreCard);
        }
    }
    return level;
}

// Goes by the container type stored in each card and does not look into the containers: of 40
// cards, 12 of them with type Home, 28 are counted.
int32_t GetLevelActiveCardFromState(const StableArray<CardEntity>& cardEntities) {
    return static_cast<int32_t>(std::ranges::count_if(
        cardEntities, [](const CardEntity& card) { return card.containerType != ContainerType::Home; }));
}

// A win that is only requested already counts as won. Failed is never returned, because it depends
// on a separate flag that CreateLevelSaveDtoFromState checks first.
LevelOutcome MapToOutcome(GameplayState state) {
    switch (state) {
        case GameplayState::WinRequested:
        case GameplayState::Win:
            return LevelOutcome::Won;
        case GameplayState::Lose:
            return LevelOutcome::Lost;
        default:
            return LevelOutcome::InProgress;
    }
}

}
