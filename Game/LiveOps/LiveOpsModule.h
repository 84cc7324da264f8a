#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Configuration/FeatureFlags.h"
#include "Game/Services/Interface/LiveOps/FeatureIds.h"
#include "Game/Services/Interface/LiveOps/LiveOpsService.h"

namespace Game::LiveOps {

// A feature that LiveOpsService enables and disables. Register it as ILiveOps, and list it in `LiveOps.json`.
class LiveOpsModule : public Services::LiveOps::ILiveOps, protected FeaturePart {
public:
    // `logTag` is the prefix of the feature's log lines, such as "[starter_offer]". If a `flag` is given, the feature
    // is off while this flag is off.
    LiveOpsModule(Engine::Container& services, std::string_view id, std::string_view logTag,
                  Configuration::FeatureFlagKey flag = {});

    std::string_view Id() const override { return m_id; }
    Task<> InitializeAsync() override;
    Task<> EnableAsync() override;
    Task<> DisableAsync() override;

    // Whether the feature is switched on in the configuration. It may not be running yet.
    bool IsEnabled() const;
    Task<bool> EnsureLiveOpsEnabledAsync() const;
    // Enables the feature in the background if it is available and has not failed yet. EnsureLiveOpsEnabledAsync also
    // tries again after a failure.
    void CheckState();

protected:
    // False while the player has won all levels. New levels can arrive at any time. Until then, a feature that needs won
    // levels must not invite the player.
    bool HasLevelsToWin() const;
    void LogOperation(std::string_view operation) const;
    void SwitchOff() { m_work.Run(m_liveOps.DisableAsync(m_id)); }

    const std::string m_id;
    const std::string m_logTag;
    Services::LiveOps::LiveOpsService& m_liveOps = Get();

private:
    const Configuration::FeatureFlagKey m_flag;
    Engine::ServiceTasks m_work;
};

}
