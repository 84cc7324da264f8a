#pragma once

#include "Game/Core/Levels/LevelDto.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Levels::Progress {

enum class GoldenCards : uint8_t { Keep, Strip };

// Restores a level that the player has left before its end. Tutorials are not restored, and neither are levels whose
// file has changed since.
class LevelRestoreService {
public:
    LevelRestoreService(LevelSaveProgressService& progress, Velmora::Logging::ILogger& logger)
        : m_progress(progress), m_logger(logger) {}

    struct RestoredLevel {
        Core::Levels::LevelDto level;
        Core::Levels::LevelSaveDto save;
    };

    // If the level cannot be restored, deletes the save and returns nullopt. With GoldenCards::Strip, golden cards
    // become normal cards.
    std::optional<RestoredLevel> TryRestore(int32_t levelId, const std::string& bundleHash, GoldenCards goldenCards);

    bool IsLevelRestorable(int32_t levelId, const std::string& bundleHash) const;

    const Core::Levels::LevelSaveDto* TryGetSaveForLevel(int32_t levelId) const;

    // Returns false if the save was made with another version of the level file. Returns true if either version is
    // unknown.
    bool IsSavedFrom(const std::string& bundleHash) const;

    // Deletes the save of the level in play and its streak.
    void Reset(bool withLevelAttempts);

private:
    LevelSaveProgressService& m_progress;
    Velmora::Logging::ILogger& m_logger;
};

}
