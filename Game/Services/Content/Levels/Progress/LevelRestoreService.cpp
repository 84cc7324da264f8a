#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"

#include <set>

#include "Game/Core/Levels/GoldenCardHelper.h"
#include "Game/Core/Levels/LevelStateHandler.h"

namespace Game::Services::Levels::Progress {

using namespace Core::Levels;

static bool IsBundleHashCompatible(const LevelSaveDto& save, const std::string& bundleHash) {
    const std::string savedHash = save.bundleHash.value_or("");
    return savedHash.empty() || bundleHash.empty() || savedHash == bundleHash;
}

static bool IsLevelProgressValid(const LevelSaveDto& save) {
    const bool isDecided = save.levelOutcome == LevelOutcome::Won || save.levelOutcome == LevelOutcome::Failed ||
                           (save.levelOutcome == LevelOutcome::Lost && save.loseReason == Core::LoseReason::None);
    if (save.tutorialType != TutorialType::None || isDecided || !save.allCards) return false;
    std::set<std::optional<std::string>> ids;
    return std::ranges::all_of(*save.allCards, [&](const CardSaveDto& card) { return ids.insert(card.cardID).second; });
}

const LevelSaveDto* LevelRestoreService::TryGetSaveForLevel(int32_t levelId) const {
    const LevelSaveDto& save = m_progress.GetCurrentLevelSave();
    return levelId >= 0 && save.levelId == levelId ? &save : nullptr;
}

bool LevelRestoreService::IsSavedFrom(const std::string& bundleHash) const {
    return IsBundleHashCompatible(m_progress.GetCurrentLevelSave(), bundleHash);
}

bool LevelRestoreService::IsLevelRestorable(int32_t levelId, const std::string& bundleHash) const {
    const LevelSaveDto* save = TryGetSaveForLevel(levelId);
    return save && IsBundleHashCompatible(*save, bundleHash) && IsLevelProgressValid(*save);
}

std::optional<LevelRestoreService::RestoredLevel> LevelRestoreService::TryRestore(int32_t levelId,
                                                                                  const std::string& bundleHash,
                                                                                  GoldenCards goldenCards) {
    const LevelSaveDto* save = TryGetSaveForLevel(levelId);
    if (!save || !IsBundleHashCompatible(*save, bundleHash)) {
        if (save) m_logger.Debug("Прогресс уровня {0} сброшен: отличается хэш бандла;", levelId);
        Reset(true);
        return std::nullopt;
    }
    if (!IsLevelProgressValid(*save)) {
        m_logger.Debug("Прогресс уровня {0} сброшен: сейв не корректный", levelId);
        Reset(false);
        return std::nullopt;
    }
    RestoredLevel restored{LevelStateHandler::ConvertFromSaveDto(*save), *save};
    if (goldenCards == GoldenCards::Strip) GoldenCardHelper::StripGoldenCards(restored.level);
    return restored;
}

void LevelRestoreService::Reset(bool withLevelAttempts) {
    if (withLevelAttempts) m_progress.ResetLevelAttempts();
    m_progress.SaveCurrentLevelState({.levelId = -1, .bundleHash = ""}, Core::SaveOption::Debounce);
    m_progress.SaveInGameStreak({});
}

}
