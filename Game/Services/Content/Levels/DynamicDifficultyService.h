#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Levels {

enum class LevelResultType : int32_t { None, Clean, ExtraSteps, Restart };

struct PlayerStats {
    float adjustedCleanWinRate = 0;  // percentage of levels won at the first attempt without bought moves
    float adjustedTotalWinRate = 0;  // also counts wins with bought moves; a win after n restarts counts 1 / (n + 1)
    int32_t restartCount = 0;        // number of levels that were restarted
    bool isComplete = false;
};

// Gives a player more or fewer moves, depending on the last ten levels.
class DynamicDifficultyService {
public:
    static constexpr int32_t TotalLevels = 10;

    DynamicDifficultyService(const Configuration::DynamicDifficultyConfig& config, Saves::UserDataService& userData,
                             Velmora::Logging::IGlobalLogger& logger)
        : m_config(config), m_userData(userData), m_logger(logger) {}

    const Configuration::DynamicDifficultyConfig& Config() const { return m_config; }
    // Change of the number of moves in percent. Negative: fewer moves. Only affects levels with `isStableMoves`.
    int32_t Penalty() const { return m_config.enable ? Saved().penalty : 0; }

    // Call this when a level begins. From the configured `minLevel` on, levels 2, 12, 22 and so on start a new
    // recording of ten levels.
    void StartRecording();
    // Records a result of the current level. If there are several, the worst one counts.
    void UpdateProgress(LevelResultType result);
    // Moves the recording on to the next level.
    void IncrementPointer();
    // Once all ten levels have been recorded, changes the penalty if the win rate is too high or too low.
    void CheckProgress();

    bool IsLevelInRange() const;
    PlayerStats CalculateStats() const;

private:
    int32_t LevelNumber() const { return m_userData.LevelNumber(); }
    Saves::UserDynamicDifficultyData& Saved() const { return m_userData.Data<Saves::UserDynamicDifficultyData>(); }
    void SetPenalty(bool raiseDifficulty);

    const Configuration::DynamicDifficultyConfig& m_config;
    Saves::UserDataService& m_userData;
    Velmora::Logging::IGlobalLogger& m_logger;
};

}
