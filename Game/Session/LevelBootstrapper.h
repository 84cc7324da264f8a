#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Services/Content/Levels/LevelProvider.h"
#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Session/LevelFeaturePipeline.h"
#include "Game/Session/LevelLifecycleService.h"
#include "Game/Session/StarterBoosterLevelData.h"

namespace Game::Session {

enum class Attempt : uint8_t { First, Again };

struct LevelLaunchPlan {
    Core::Levels::LevelDto level;
    std::shared_ptr<const Engine::ISpriteSource> pictures;
    Core::StarterBoosterLevelRuntimeData starterBoosters;
    // Both are false for a resumed level, because it went through these steps when it was new.
    bool runStartupFlow = false;
    bool consumeSelectedStarterBoosters = false;
};

// Finds the player's next level and prepares it.
class LevelBootstrapper : Engine::ServiceUser {
public:
    // Minimum time in seconds between the request for a level and its appearance.
    static constexpr double LevelAppearDelay = 0.55;

    explicit LevelBootstrapper(Engine::Container& services)
        : ServiceUser(services), m_downloads(services.Get<Engine::Frame>().Errors()) {}

    // Returns nullopt if there is no level to play.
    Engine::Task<std::optional<LevelLaunchPlan>> PrepareLaunchAsync(Attempt attempt);

private:
    struct LoadedLevel {
        Core::Levels::Level file;
        Core::Levels::LevelDto level;
        std::shared_ptr<const Engine::ISpriteSource> pictures;
    };

    Engine::Task<std::optional<LoadedLevel>> LoadCurrentValidatedLevelAsync();
    std::optional<LoadedLevel> Convert(Services::Levels::LevelToPlay loaded, std::vector<std::string>& problems) const;
    void SkipInvalidLevel(const Core::Levels::Level& level, const std::vector<std::string>& problems);
    void RefundChangedLevel(const Core::Levels::LevelMeta& current);
    std::optional<LevelLaunchPlan> TryBuildRestorePlan(const LoadedLevel& loaded);
    LevelLaunchPlan BuildFreshOrRestartedPlan(LoadedLevel loaded, Attempt attempt);
    void Simulate(Core::Levels::LevelDto& level, const Core::StarterBoosterLevelRuntimeData& starterBoosters);

    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Engine::Frame& m_frame = Get();
    Services::Saves::UserDataService& m_userData = Get();
    Services::Levels::LevelProvider& m_levels = Get();
    Services::Levels::Progress::LevelSaveProgressService& m_progress = Get();
    Services::Levels::Progress::LevelRestoreService& m_restore = Get();
    LevelLifecycleService& m_lifecycle = Get();
    LevelFeaturePipeline& m_features = Get();
    StarterBoosterLevelDataService& m_starterBoosters = Get();
    int32_t m_launchedLevelId = 0;
    Engine::TaskScope m_downloads;
};

}
