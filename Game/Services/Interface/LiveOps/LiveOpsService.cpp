#include "Game/Services/Interface/LiveOps/LiveOpsService.h"

#include <algorithm>
#include <set>

#include "Game/Services/Foundation/Texts/Blank.h"

namespace Game::Services::LiveOps {

using Configuration::LiveOpsConfig;
using Configuration::LiveOpsConfigEntry;
using Engine::Task;
using Velmora::Logging::LoggedError;

LiveOpsService::LiveOpsService(Velmora::Logging::ILogger& logger, const Engine::ErrorReporter& errors)
    : m_logger(logger), m_initializing(errors), m_enabling(errors), m_disabling(errors) {}

LiveOpsService::Entry* LiveOpsService::Find(std::string_view id) const {
    const auto found = m_entries.find(id);
    return found == m_entries.end() ? nullptr : found->second.get();
}

LiveOpsState LiveOpsService::GetState(std::string_view id) const {
    const Entry* entry = Find(id);
    return entry ? entry->state : LiveOpsState::NotRegistered;
}

bool LiveOpsService::IsRemoteEnabled(std::string_view id) const {
    const Entry* entry = Find(id);
    return entry && entry->config.enable;
}

bool LiveOpsService::IsAvailable(std::string_view id) const {
    const Entry* entry = Find(id);
    return entry && IsAvailable(*entry);
}

bool LiveOpsService::IsAvailable(const Entry& entry) const {
    try {
        return entry.liveOps.IsAvailable();
    } catch (const std::exception& error) {
        m_logger.Error("{0} IsAvailable Failed - liveOps '{1}', error: {2}", LogTag, entry.config.id, error.what());
        return false;
    }
}

void LiveOpsService::Register(const LiveOpsConfig& config, const std::vector<ILiveOps*>& installed) {
    std::map<std::string, ILiveOps*, std::less<>> modules;
    for (ILiveOps* liveOps : installed) modules.insert_or_assign(std::string(liveOps->Id()), liveOps);

    const bool isFirstBoot = m_entries.empty();
    std::set<std::string_view> named;
    for (const LiveOpsConfigEntry& entry : config.liveOpsEntries) {
        const auto module = modules.find(entry.id);
        const bool isNamedTwice = !named.insert(entry.id).second;
        if (Texts::IsBlank(entry.id)) {
            m_logger.Error("{0} BootStep Failed - liveOps.Id is null or empty", LogTag);
        } else if (Entry* registered = Find(entry.id)) {
            if (isNamedTwice) {
                m_logger.Error("{0} BootStep Failed - liveOps '{1}' has already registered", LogTag, entry.id);
            }
            registered->Switch(entry.enable);
        } else if (module == modules.end()) {
            m_logger.Warning("{0} liveops with id {1} wasn't installed", LogTag, entry.id);
        } else {
            m_entries.emplace(entry.id, std::make_unique<Entry>(*module->second, entry));
            m_logger.Debug("{0} Register Success - liveOps '{1}'", LogTag, entry.id);
        }
    }

    std::string outOfConfig;
    for (const auto& [id, module] : modules) {
        if (named.contains(id)) continue;
        if (Entry* registered = Find(id)) registered->Switch(false);
        outOfConfig += (outOfConfig.empty() ? "" : ",") + id;
    }
    if (isFirstBoot && !outOfConfig.empty()) {
        m_logger.Error("{0} BootStep - there are out of config liveOps: {1}", LogTag, outOfConfig);
    }
}

std::vector<LiveOpsService::Entry*> LiveOpsService::InOrder() {
    std::vector<Entry*> entries;
    for (const auto& [id, entry] : m_entries) entries.push_back(entry.get());
    std::ranges::stable_sort(entries, {}, [](const Entry* entry) { return entry->config.order; });
    return entries;
}

Task<> LiveOpsService::BootAsync(const LiveOpsConfig& config, const std::vector<ILiveOps*>& installed) {
    Register(config, installed);
    for (Entry* entry : InOrder()) {
        if (std::exchange(entry->isDue, false)) co_await Boot(*entry);
    }
}

Task<> LiveOpsService::Boot(Entry& entry) {
    const std::string& id = entry.config.id;
    m_logger.Debug("{0} BootStep - liveOps '{1}' is enabled by config: {2}", LogTag, id, entry.config.enable);
    co_await StartOrJoinInitialize(entry);
    if (!entry.isInitialized) {
        m_logger.Debug("{0} BootAsync - liveOps '{1}' skipped (wasn't initialized)", LogTag, id);
        co_return;
    }
    const bool isAvailable = IsAvailable(entry);
    if (entry.config.enable && isAvailable) {
        if (entry.config.autoEnableOnBoot) co_await EnableAsync(id);
        co_return;
    }
    m_logger.Debug("{0} BootAsync - liveOps '{1}' skipped (disabled), enabled: {2}, available: {3}", LogTag, id,
                   entry.config.enable, isAvailable);
    if (entry.state == LiveOpsState::Enabled) co_await DisableAsync(id);
}

Task<> LiveOpsService::StartOrJoinInitialize(Entry& entry) {
    return m_initializing.StartOrJoin(entry.config.id, [this, &entry] { return Initialize(entry); });
}

Task<> LiveOpsService::Initialize(Entry& entry) {
    const std::string& id = entry.config.id;
    if (entry.isInitialized) {
        m_logger.Debug("{0} InitializedAsync Cancelled - liveOps '{1}' has already initialized", LogTag, id);
        co_return;
    }
    m_logger.Debug("{0} InitializedAsync - liveOps '{1}'", LogTag, id);
    entry.state = LiveOpsState::Initializing;
    entry.isInitialized = co_await Succeeds(entry, &ILiveOps::InitializeAsync, "InitializedAsync");
    if (!entry.isInitialized) {
        entry.state = LiveOpsState::Failed;
    } else if (entry.state == LiveOpsState::Initializing) {
        entry.state = LiveOpsState::Registered;
    }
}

Task<LiveOpsState> LiveOpsService::EnableAsync(std::string id) {
    m_logger.Debug("{0} EnableAsync '{1}'", LogTag, id);
    return StartOrJoinEnable(std::move(id));
}

Task<LiveOpsState> LiveOpsService::StartOrJoinEnable(std::string id) {
    Entry* entry = Find(id);
    if (!entry) {
        m_logger.Error("{0} EnableAsync Failed - liveOps '{1}' is not registered", LogTag, id);
        co_return LiveOpsState::Disabled;
    }
    co_return co_await m_enabling.StartOrJoin(id, [this, entry] { return Enable(*entry); });
}

Task<LiveOpsState> LiveOpsService::Enable(Entry& entry) {
    const std::string& id = entry.config.id;
    if (entry.state == LiveOpsState::Disabling) co_await DisableAsync(id);
    if (entry.state == LiveOpsState::Enabled) co_return entry.state;

    if (!entry.config.enable) {
        m_logger.Debug("{0} EnableAsync Cancelled - liveOps '{1}' is disabled remotely", LogTag, id);
        co_return entry.state = LiveOpsState::Disabled;
    }
    if (!co_await EnableDependencies(entry)) {
        m_logger.Debug("{0} EnableAsync Cancelled - liveOps '{1}' is disabled because of dependencies", LogTag, id);
        co_return entry.state = LiveOpsState::Disabled;
    }
    co_await StartOrJoinInitialize(entry);
    if (!entry.isInitialized) co_return entry.state;
    if (!IsAvailable(entry)) {
        m_logger.Information("{0} EnableAsync Cancelled - liveOps '{1}' is not available", LogTag, id);
        co_return entry.state = LiveOpsState::Disabled;
    }

    entry.state = LiveOpsState::Enabling;
    const bool isEnabled = co_await Succeeds(entry, &ILiveOps::EnableAsync, "EnableAsync");
    if (isEnabled) m_logger.Debug("{0} EnableAsync Success - liveOps '{1}'", LogTag, id);
    co_return entry.state = isEnabled ? LiveOpsState::Enabled : LiveOpsState::Failed;
}

Task<bool> LiveOpsService::EnableDependencies(Entry& entry) {
    for (const std::string& id : entry.config.dependendsOn) {
        const Entry* dependency = Find(id);
        if (!dependency) {
            m_logger.Debug("{0}DependenciesEnabledAsync Cancelled - dependency '{1}' is not registered for liveOps '{2}'",
                           LogTag, id, entry.config.id);
            co_return false;
        }
        if (IsCycle(entry, *dependency)) co_return false;
        entry.waitsFor = dependency;
        const LiveOpsState state = co_await StartOrJoinEnable(id);
        entry.waitsFor = nullptr;
        if (state != LiveOpsState::Enabled) co_return false;
    }
    co_return true;
}

bool LiveOpsService::IsCycle(const Entry& entry, const Entry& dependency) const {
    std::string chain;
    for (const Entry* link = &dependency; link; link = link->waitsFor) {
        chain += (chain.empty() ? "" : " -> ") + link->config.id;
        if (link != &entry) continue;
        m_logger.Error(
            "{0} EnableAsync Failed -  liveOps '{2}', cyclic dependency detected: {1} -> {2}, "
            "all these liveOps cannot be enabled",
            LogTag, chain, dependency.config.id);
        return true;
    }
    return false;
}

Task<> LiveOpsService::DisableAsync(std::string id) {
    Entry* entry = Find(id);
    if (!entry) {
        m_logger.Error("{0} DisableAsync Failed - liveOps '{1}' is not registered", LogTag, id);
    } else if (entry->state == LiveOpsState::Registered || entry->state == LiveOpsState::Disabled) {
        m_logger.Debug("{0} DisableAsync Cancelled - liveOps '{1}' is not enabled", LogTag, id);
    } else {
        co_await m_disabling.StartOrJoin(id, [this, entry] { return Disable(*entry); });
    }
}

Task<> LiveOpsService::Disable(Entry& entry) {
    const std::string& id = entry.config.id;
    while (entry.state == LiveOpsState::Enabling) co_await StartOrJoinEnable(id);
    if (entry.state == LiveOpsState::Disabled) {
        m_logger.Debug("{0} DisableAsync Cancelled - liveOps '{1}' has already disabled", LogTag, id);
        co_return;
    }
    entry.state = LiveOpsState::Disabling;
    const bool isDisabled = co_await Succeeds(entry, &ILiveOps::DisableAsync, "DisableAsync");
    entry.state = isDisabled ? LiveOpsState::Disabled : LiveOpsState::Failed;
    if (isDisabled) m_logger.Debug("{0} DisableAsync Success - liveOps '{1}'", LogTag, id);
}

Task<bool> LiveOpsService::Succeeds(Entry& entry, Task<> (ILiveOps::*operation)(), std::string_view name) {
    try {
        co_await (entry.liveOps.*operation)();
        co_return true;
    } catch (...) {
        const LoggedError error(std::current_exception());
        m_logger.Error("{0} {1} Failed - liveOps '{2}', error: {3}", LogTag, name, entry.config.id, error.Text());
        co_return false;
    }
}

}
