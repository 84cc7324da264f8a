#pragma once

#include "Game/Services/Interface/LiveOps/LiveOpsService.h"
#include "Modules/Boot/BootStep.h"

namespace Game::Services::LiveOps {

class LiveOpsInitializerStep : public Velmora::Boot::IBootStep {
public:
    LiveOpsInitializerStep(LiveOpsService& service, const Configuration::LiveOpsConfig& config,
                           std::vector<ILiveOps*> installed)
        : m_service(service), m_config(config), m_installed(std::move(installed)) {}

    std::string_view StepName() const override { return "LiveOpsInitializerStep"; }
    bool IsAvailableRetry() const override { return false; }
    bool IsSkippable() const override { return true; }
    Engine::Task<Velmora::Boot::InitializeResult> InitializeAsync(Engine::CancellationToken) override {
        co_await m_service.BootAsync(m_config, m_installed);
        co_return Velmora::Boot::InitializeResult::Success;
    }

private:
    LiveOpsService& m_service;
    const Configuration::LiveOpsConfig& m_config;
    const std::vector<ILiveOps*> m_installed;
};

}
