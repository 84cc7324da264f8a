#include "Game/LiveOps/LiveOpsModule.h"

#include "Game/Services/Content/Levels/LevelAvailabilityService.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"

namespace Game::LiveOps {

using Services::LiveOps::LiveOpsState;

LiveOpsModule::LiveOpsModule(Engine::Container& services, std::string_view id, std::string_view logTag,
                             Configuration::FeatureFlagKey flag)
    : FeaturePart(services), m_id(id), m_logTag(logTag), m_flag(flag), m_work(Services()) {}

bool LiveOpsModule::IsEnabled() const {
    return m_liveOps.IsRemoteEnabled(m_id) &&
           (m_flag.value.empty() || Get<Configuration::FeatureFlagService>().IsEnabled(m_flag));
}

bool LiveOpsModule::HasLevelsToWin() const { return !Get<Services::Levels::LevelAvailabilityService>().IsMaxLevelReached(); }

void LiveOpsModule::LogOperation(std::string_view operation) const {
    m_logger.Debug("{0}{1} {2} '{3}'", "[liveops]", m_logTag, operation, m_id);
}

Task<> LiveOpsModule::InitializeAsync() {
    LogOperation("InitializeAsync");
    co_return;
}

Task<> LiveOpsModule::EnableAsync() {
    LogOperation("EnableAsync");
    co_return;
}

Task<> LiveOpsModule::DisableAsync() {
    LogOperation("DisableAsync");
    co_return;
}

Task<bool> LiveOpsModule::EnsureLiveOpsEnabledAsync() const {
    if (m_liveOps.IsEnabled(m_id)) co_return true;
    co_return m_liveOps.IsAvailable(m_id) && co_await m_liveOps.EnableAsync(m_id) == LiveOpsState::Enabled;
}

void LiveOpsModule::CheckState() {
    const LiveOpsState state = m_liveOps.GetState(m_id);
    const bool isOff = state == LiveOpsState::Registered || state == LiveOpsState::Disabled;
    if (isOff && IsAvailable()) m_work.Run([this]() -> Task<> { co_await m_liveOps.EnableAsync(m_id); });
}

}
