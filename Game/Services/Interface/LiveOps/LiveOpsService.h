#pragma once

#include <map>
#include <memory>
#include <string>

#include "Engine/Tasks/SharedTasks.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Interface/LiveOps/ILiveOps.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::LiveOps {

enum class LiveOpsState : int32_t {
    NotRegistered,
    Registered,
    Initializing,
    Enabling,
    Enabled,
    Disabling,
    Disabled,
    Failed
};
ENUM_NAMES(LiveOpsState, NotRegistered, Registered, Initializing, Enabling, Enabled, Disabling, Disabled, Failed)

// Switches features on and off, as the configuration says. An error in a feature is logged and sets its state to
// Failed; other features and the caller are not affected. A failed feature can be enabled again.
class LiveOpsService {
public:
    LiveOpsService(Velmora::Logging::ILogger& logger, const Engine::ErrorReporter& errors);

    // Initializes the `installed` features that the configuration lists, in the configured order, and enables those
    // with `autoEnableOnBoot`. A later call only handles features that the configuration has switched on or off since
    // the last call.
    Engine::Task<> BootAsync(const Configuration::LiveOpsConfig& config, const std::vector<ILiveOps*>& installed);

    // Enables the feature, and before it all features on which it depends. The work continues if the caller destroys
    // the task.
    Engine::Task<LiveOpsState> EnableAsync(std::string id);
    Engine::Task<> DisableAsync(std::string id);

    LiveOpsState GetState(std::string_view id) const;
    // Whether the feature is installed and the configuration names it.
    bool IsRegistered(std::string_view id) const { return Find(id) != nullptr; }
    bool IsEnabled(std::string_view id) const { return GetState(id) == LiveOpsState::Enabled; }
    // Whether the configuration has switched the feature on.
    bool IsRemoteEnabled(std::string_view id) const;
    bool IsAvailable(std::string_view id) const;

private:
    static constexpr const char* LogTag = "[liveops]";

    struct Entry {
        ILiveOps& liveOps;
        Configuration::LiveOpsConfigEntry config;
        bool isDue = true;  // the current value of `config.enable` has not been applied yet
        LiveOpsState state = LiveOpsState::Registered;
        bool isInitialized = false;
        const Entry* waitsFor = nullptr;

        void Switch(bool isOn) { isDue |= std::exchange(config.enable, isOn) != isOn; }
    };

    void Register(const Configuration::LiveOpsConfig& config, const std::vector<ILiveOps*>& installed);
    std::vector<Entry*> InOrder();
    Entry* Find(std::string_view id) const;

    Engine::Task<> Boot(Entry& entry);
    Engine::Task<> StartOrJoinInitialize(Entry& entry);
    Engine::Task<> Initialize(Entry& entry);
    Engine::Task<LiveOpsState> StartOrJoinEnable(std::string id);
    Engine::Task<LiveOpsState> Enable(Entry& entry);
    Engine::Task<bool> EnableDependencies(Entry& entry);
    bool IsCycle(const Entry& entry, const Entry& dependency) const;
    Engine::Task<> Disable(Entry& entry);
    bool IsAvailable(const Entry& entry) const;
    Engine::Task<bool> Succeeds(Entry& entry, Engine::Task<> (ILiveOps::*operation)(), std::string_view name);

    Velmora::Logging::ILogger& m_logger;
    std::map<std::string, std::unique_ptr<Entry>, std::less<>> m_entries;
    Engine::SharedTasks<std::string> m_initializing;
    Engine::SharedTasks<std::string, LiveOpsState> m_enabling;
    Engine::SharedTasks<std::string> m_disabling;
};

}
