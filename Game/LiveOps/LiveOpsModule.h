#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Configuration/FeatureFlags.h"
#include "Game/Services/Interface/LiveOps/FeatureIds.h"
#include "Game/Services/Interface/LiveOps/LiveOpsService.h"

namespace Game::LiveOps {

// A feature that LiveOpsService switches on and off. Register it as ILiveOps, and name it in `LiveOps.json`.
class LiveOpsModule : public Services::LiveOps::ILiveOps, protected FeaturePart {
public:
    // `logTag` is by which the log knows the feature, such as "[starter_offer]". Some have a `flag` that must be on as well.
    LiveOpsModule(Engine::Container& services, std::string_view id, std::string_view logTag,
                  Configuration::FeatureFlagKey flag = {});

    std::string_view Id() const override { return m_id; }
    Task<> InitializeAsync() override;
    Task<> EnableAsync() override;
    Task<> DisableAsync() override;

    // Whether the configuration wants it, running or not.
    bool IsEnabled() const;
    // Switches it on if it may run, and says whether it does.
    Task<bool> EnsureLiveOpsEnabledAsync() const;
    // The same in the background, for features that come by themselves: called after a won level and when the player comes
    // home.
    void CheckState();

protected:
    void LogOperation(std::string_view operation) const;
    // In the background. Does nothing if it does not run.
    void SwitchOff() { m_work.Run(m_liveOps.DisableAsync(m_id)); }

    const std::string m_id;
    const std::string m_logTag;
    Services::LiveOps::LiveOpsService& m_liveOps = Get();

private:
    const Configuration::FeatureFlagKey m_flag;
    Engine::ServiceTasks m_work;
};

}
