#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Foundation/Storage/FileStorage.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Notices {

// Tells the player once that progress cannot be saved, for example because the disk is full.
class FullDiskNotice : Engine::ServiceUser {
public:
    explicit FullDiskNotice(Engine::Container& services)
        : ServiceUser(services), m_work(Services()),
          m_notWritten(Get<Services::Storage::FileStorage>().NotWritten.Subscribe([this] {
              if (!std::exchange(m_wasShown, true)) m_work.Run(ShowAsync());
          })) {}

private:
    Task<> ShowAsync() {
        constexpr float Seconds = 10;
        const std::string text =
            co_await Get<Services::Localization::ILocalizationManager>().GetLocalizedStringAsync("BubbleBanner/FullDisk");
        const auto bubble = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::BubbleBanner);
        co_await Get<Velmora::Windows::WindowsService>().ShowAsync(
            bubble, BubbleBannerPayload{.description = text, .showDuration = Seconds},
            Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
    }

    bool m_wasShown = false;
    Engine::ServiceTasks m_work;
    Engine::Subscription m_notWritten;
};

}
