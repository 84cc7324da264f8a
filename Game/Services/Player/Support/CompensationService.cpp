#include "Game/Services/Player/Support/CompensationService.h"

#include "Game/Services/Foundation/Configuration/FirstRunSessionGate.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Popups.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Economy/CurrencyAvailabilityProvider.h"
#include "Game/Services/Player/Support/AppVersion.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::Support {

using Engine::Task;

const Configuration::Compensation* CompensationService::FindGift() const {
    const auto running = ParseAppVersion(m_device.applicationVersion);
    for (size_t i = m_config.updateVersions.size(); i-- > 0;) {
        const auto& gift = m_config.updateVersions[i];
        const auto version = ParseAppVersion(gift.version);
        if (version && *version <= running) return gift.reward.type.empty() ? nullptr : &gift;
    }
    return nullptr;
}

Saves::Compensation* CompensationService::Find(const std::string& version) const {
    auto& known = m_userData.Data<Saves::CompensationData>().compensations;
    const auto found = std::ranges::find(known, version, &Saves::Compensation::version);
    return found == known.end() ? nullptr : &*found;
}

Task<> CompensationService::CheckAndGiftCompensationIfNeededAsync() {
    const auto* found = FindGift();
    if (!found) co_return;
    const Configuration::Compensation gift = *found;
    if (!Find(gift.version)) {
        m_userData.Data<Saves::CompensationData>().compensations.push_back({.version = gift.version});
        m_userData.SavePlayerData();
    }
    if (Find(gift.version)->received) co_return;

    // New players have not had any problems, so they get no compensation.
    if (Get<Configuration::FirstRunSessionGate>().IsFirstSession() ||
        m_userData.Data<Saves::UserProgressData>().currentLevel < 1) {
        *Find(gift.version) = {gift.version, true, true};
        m_userData.SavePlayerData();
        co_return;
    }
    if (!m_config.enable || !Get<Economy::CurrencyAvailabilityProvider>().IsAvailable()) co_return;
    if (!Find(gift.version)->popupWasShown) co_await ShowPopupAsync(gift);
    Grant(gift);
}

Task<> CompensationService::ShowPopupAsync(Configuration::Compensation gift) {
    auto& windows = Get<Velmora::Windows::WindowsService>();
    const auto memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    Engine::TaskSource<bool> claimed;
    auto popup = co_await windows.ShowAsync(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Windows::GameWindowsNames::CompensationPopup),
        Windows::CompensationPopupPayload{gift.reward.amount, claimed}, memory);
    if (auto* record = Find(gift.version)) record->popupWasShown = true;
    m_userData.SavePlayerData();
    const auto coinsButtonSuppression = Get<TopBar::CoinsButtonStateService>().PushSuppression();
    co_await claimed.Wait();
    windows.CloseInBackground(std::move(popup));
}

void CompensationService::Grant(const Configuration::Compensation& gift) {
    auto* record = Find(gift.version);
    const auto type = gift.reward.Type();
    const auto* element = type ? Inventory::InventoryService::TryResolve(Engine::NameOf(*type)) : nullptr;
    if (!record || record->received || !element) return;
    record->received = true;
    Get<Inventory::InventoryService>()
        .Add(*element, gift.reward.amount)
        .TrackEvent({.source = "reset_gift",
                     .placement = "main",
                     .levelId = std::to_string(m_userData.Data<Saves::UserProgressData>().lastOpenedLevelId)});
}

}
