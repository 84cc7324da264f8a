#include "Game/Services/Content/Levels/DynamicDifficultyService.h"

#include <algorithm>

namespace Game::Services::Levels {

static constexpr size_t Slots = DynamicDifficultyService::TotalLevels;

void DynamicDifficultyService::StartRecording() {
    const int32_t level = LevelNumber();
    if (!m_config.enable || level % TotalLevels != 2 || level < m_config.minLevel) return;
    Saved().startLevel = level;
    Saved().pointer = 0;
    Saved().progress = std::vector<int32_t>(Slots);
    Saved().restartProgressCount = std::vector<int32_t>(Slots);
    m_userData.SavePlayerData();
    m_logger.Debug("[DynamicDifficulty] Start recording dynamic difficulty for level {0}", level);
}

bool DynamicDifficultyService::IsLevelInRange() const {
    const auto& saved = Saved();
    const int32_t level = LevelNumber();
    return m_config.enable && level >= m_config.minLevel && saved.progress && saved.restartProgressCount &&
           saved.progress->size() == Slots && saved.restartProgressCount->size() == Slots && saved.startLevel != 0 &&
           level >= saved.startLevel && level < saved.startLevel + TotalLevels;
}

void DynamicDifficultyService::UpdateProgress(LevelResultType result) {
    if (!IsLevelInRange()) return;
    const auto slot = static_cast<size_t>(std::clamp(Saved().pointer, 0, TotalLevels - 1));
    int32_t& worst = (*Saved().progress)[slot];
    if (result == LevelResultType::Restart) ++(*Saved().restartProgressCount)[slot];
    worst = std::max(worst, static_cast<int32_t>(result));
    m_userData.SavePlayerData();
}

void DynamicDifficultyService::IncrementPointer() {
    Saved().pointer = (std::clamp(Saved().pointer, 0, TotalLevels - 1) + 1) % TotalLevels;
    m_userData.SavePlayerData();
}

PlayerStats DynamicDifficultyService::CalculateStats() const {
    if (!Saved().progress || !Saved().restartProgressCount) return {};
    std::array<int32_t, 4> count{};
    float restartRate = 0;
    for (size_t slot = 0; slot < std::min(Saved().progress->size(), Saved().restartProgressCount->size()); ++slot) {
        const int32_t result = std::clamp((*Saved().progress)[slot], 0, 3);
        ++count[static_cast<size_t>(result)];
        if (result == static_cast<int32_t>(LevelResultType::Restart)) {
            restartRate += 1.0f / static_cast<float>((*Saved().restartProgressCount)[slot] + 1);
        }
    }
    const auto [none, clean, extra, restarts] = count;
    if (clean + extra + restarts < TotalLevels) {
        m_logger.Debug(
            "[DynamicDifficulty] Current progress - Played levels {0}, Clean wins {1}, Took extra steps {2}, "
            "Restarts {3}, Restart rate {4}",
            clean + extra + restarts, clean, extra, restarts, restartRate);
        return {.restartCount = restarts};
    }
    const auto percent = [](float levels) { return std::max(0.0f, levels / static_cast<float>(TotalLevels) * 100); };
    return {.adjustedCleanWinRate = percent(static_cast<float>(clean)),
            .adjustedTotalWinRate = percent(restartRate + static_cast<float>(clean) + static_cast<float>(extra)),
            .restartCount = restarts,
            .isComplete = true};
}

void DynamicDifficultyService::CheckProgress() {
    if (!IsLevelInRange()) return;
    const PlayerStats stats = CalculateStats();
    if (!stats.isComplete) return;
    const float rate = stats.adjustedTotalWinRate;
    Saved().currentWinrate = rate;
    if (m_config.winRateRange.size() >= 2) {
        if (rate > static_cast<float>(m_config.winRateRange[0])) {
            SetPenalty(true);
        } else if (rate < static_cast<float>(m_config.winRateRange[1])) {
            SetPenalty(false);
        }
    }
    m_logger.Debug("[DynamicDifficulty] Winrate: {0}, Penalty {1}", rate, Penalty());
}

// If the current penalty has the opposite effect, only resets it to 0.
void DynamicDifficultyService::SetPenalty(bool raiseDifficulty) {
    const int32_t penalty = Penalty();
    if (raiseDifficulty) {
        Saved().penalty = penalty > 0 ? 0 : m_config.hardPenalty;
    } else {
        Saved().penalty = penalty < 0 ? 0 : m_config.easyPenalty;
    }
}

}
