#pragma once

#include "Game/Services/Player/Revive/ReviveFooterBoxProviders.h"

namespace Game::Services::Revive {

class RevivePopupFooterBoxService : public IRevivePopupFooterBoxService {
public:
    RevivePopupFooterBoxService(const Configuration::ReviveBottomBoxConfig& config,
                                std::vector<IReviveFooterBoxProvider*> providers)
        : m_config(config), m_providers(std::move(providers)) {}

    // If true, all suitable offers are shown on separate pages. Otherwise only the first one is shown.
    bool hasPaginator = false;

    Engine::Task<ReviveFooterBoxContent> TryGetFooterBoxDataAsync(ReviveFooterContext context,
                                                                  std::string placement) override;
    void Activate(const ReviveFooterBoxContent& content) override;

private:
    struct Shown {
        IReviveFooterBoxProvider& provider;
        Engine::Subscription hidden;
    };
    void Hide();

    const Configuration::ReviveBottomBoxConfig& m_config;
    const std::vector<IReviveFooterBoxProvider*> m_providers;
    std::vector<Shown> m_shown;
};

}
