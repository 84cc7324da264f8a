#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Levels {

enum class LevelResultType : int32_t { None, Clean, ExtraSteps, Restart };

struct PlayerStats {
    float adjustedCleanWinRate = 0;  // in percent
    float adjustedTotalWinRate = 0;  // the same, with levels that were won at a later attempt or with bought moves
    int32_t restartCount = 0;
    bool isComplete = false;
};

// Makes levels a little harder for those who always win, and easier for those who seldom do: it looks at ten levels in a row,
// and then gives the next ones more or fewer moves.
class DynamicDifficultyService {
public:
    static constexpr int32_t TotalLevels = 10;

    DynamicDifficultyService(const Configuration::DynamicDifficultyConfig& config, Saves::UserDataService& userData,
                             Velmora::Logging::IGlobalLogger& logger)
        : m_config(config), m_userData(userData), m_logger(logger) {}

    const Configuration::DynamicDifficultyConfig& Config() const { return m_config; }
    // What is added to the moves of a level, in percent.
    int32_t Penalty() const { return m_config.enable ? Saved().penalty : 0; }

    // A level is dealt: every tenth one begins the next ten.
    void StartRecording();
    // How it went with the current level. Its worst result counts.
    void UpdateProgress(LevelResultType result);
    // The level is won.
    void IncrementPointer();
    // Draws the conclusions when all ten have been won.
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
