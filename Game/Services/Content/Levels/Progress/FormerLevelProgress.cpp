#include "Game/Services/Content/Levels/Progress/FormerLevelProgress.h"

#include "Engine/Records/RecordBinary.h"

namespace Game::Services::Levels::Progress::_1_13_0 {

using Engine::BinaryReader;

RECORD_MEMBERS(CardSaveDto, "Game.Common.Level.Progress._1_13_0.CardSaveDto", cardID, categoryID, wordsRequired,
               positionInContainer, containerIdx, cardType, containerType, formerState, keyType, lockerType, keyCount,
               keysCollected, puzzleID, goldenHealth, logicalState)
RECORD_MEMBERS(GoldenCardLevelSaveDto, "Game.Common.Level.Progress._1_13_0.GoldenCardLevelSaveDto", totalGoldenCards,
               bonusActivatedGoldenCards)
RECORD_MEMBERS(LevelSaveDto, "Game.Common.Level.Progress._1_13_0.LevelSaveDto", levelId, slotsDefault, slotsRewarded,
               movesLimit, totalCategories, stockSize, accuracy, penalty, isRandom, isStableMoves, tutorialType,
               playStacksSize, allCards, currentSteps, movesCount, categoriesCompleted, playedTime, bundleHash,
               paywallLevelSeed, levelType, lockersLevelSeed, lockerPattern, difficulty, puzzleCards, goldenCardLevel,
               paidRestoreCount)
RECORD_MEMBERS(InGameStreakProgress, "Game.Common.Level.Progress._1_13_0.InGameStreakProgress", currentStage, currentStreak)
RECORD_MEMBERS_BUT((isPresent), LevelProgressData, "Game.Common.Level.Progress._1_13_0.LevelProgressData", schemaVersion,
                   levelProgress, nonce, hmac, inGameStreakProgress, attemptCount)

// Returns the number of members in the data, or nullopt if the record is null.
template <class T>
static std::optional<size_t> ReadMembers(BinaryReader& reader, T& record) {
    const auto count = reader.ReadCount();
    if (count) reader.ReadMembers(T::Describe(), &record, *count);
    return count;
}

void CardSaveDto::ReadBinary(BinaryReader& reader) {
    if (ReadMembers(reader, *this) < Describe().members.size()) logicalState = formerState;
}

void GoldenCardLevelSaveDto::ReadBinary(BinaryReader& reader) {
    reader.ReadMembers(Describe(), this, Describe().members.size());
}

void LevelSaveDto::ReadBinary(BinaryReader& reader) {
    static constexpr size_t MembersWithHash = 18;
    const auto count = ReadMembers(reader, *this);
    if (!count) return;
    if (!playStacksSize) playStacksSize.emplace();
    for (auto* cards : {&allCards, &puzzleCards}) {
        if (!*cards) cards->emplace();
    }
    if (*count < MembersWithHash) bundleHash = "";
}

void LevelProgressData::ReadBinary(BinaryReader& reader) { isPresent = ReadMembers(reader, *this).has_value(); }

}
