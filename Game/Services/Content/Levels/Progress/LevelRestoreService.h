#pragma once

#include "Game/Core/Levels/LevelDto.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Levels::Progress {

enum class GoldenCards : uint8_t { Keep, Strip };

// Takes up a level again that was left in the middle. It has to be the same level in the same version, and nothing decided.
class LevelRestoreService {
public:
    LevelRestoreService(LevelSaveProgressService& progress, Velmora::Logging::ILogger& logger)
        : m_progress(progress), m_logger(logger) {}

    struct RestoredLevel {
        Core::Levels::LevelDto level;
        Core::Levels::LevelSaveDto save;
    };

    // The level as it was left, or none: then what was kept is forgotten.
    std::optional<RestoredLevel> TryRestore(int32_t levelId, const std::string& bundleHash, GoldenCards goldenCards);

    // Whether that would succeed. Changes nothing.
    bool IsLevelRestorable(int32_t levelId, const std::string& bundleHash) const;

    // What is kept of a level, or null if that is of another one.
    const Core::Levels::LevelSaveDto* TryGetSaveForLevel(int32_t levelId) const;

    // Whether the level that was left in the middle came from this version of its file.
    bool IsSavedFrom(const std::string& bundleHash) const;

    // Forgets the level in play and its streak.
    void Reset(bool withLevelAttempts);

private:
    LevelSaveProgressService& m_progress;
    Velmora::Logging::ILogger& m_logger;
};

}
