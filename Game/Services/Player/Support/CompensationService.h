#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Saves/Records/Popups.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Player/Support/ICompensationService.h"
#include "Platform/Device/Device.h"

namespace Game::Services::Support {

// There is at most one gift for each version. If the game ends while the popup is open, the next start gives the gift
// without a popup.
class CompensationService : public ICompensationService, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<> CheckAndGiftCompensationIfNeededAsync() override;

private:
    const Configuration::Compensation* FindGift() const;
    Saves::Compensation* Find(const std::string& version) const;
    Engine::Task<> ShowPopupAsync(Configuration::Compensation gift);
    void Grant(const Configuration::Compensation& gift);

    const Configuration::CompensationConfig& m_config = Get<Configuration::CompensationConfig>();
    const Platform::Device& m_device = Get<Platform::Device>();
    Saves::UserDataService& m_userData = Get();
};

}
