#pragma once

#include <vector>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/DisposableAction.h"
#include "Engine/Tasks/TaskScope.h"
#include "Engine/Tasks/TaskSource.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Interface/LoadingScreen/StartupLoadingWindowLifetime.h"
#include "Modules/Ads/BannerSuppressionService.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::LoadingScreen {

// Several callers can hold the loading screen at once: the first `Acquire` shows it, and the last `Release` hides it.
class LoadingScreenService : Engine::ServiceUser {
public:
    static constexpr double MinTimeToShowInSeconds = 1.0;

    explicit LoadingScreenService(Engine::Container& services);

    // `Dispose` releases the loading screen; the destructor does not.
    struct Releaser {
        LoadingScreenService& service;
        void Dispose() const { service.Release(); }
    };

    Releaser Acquire();
    // `gone` is completed when the screen has disappeared, or at once if there are other holders.
    void Release(Engine::TaskSource<> gone = {});
    // Releases the screen for all holders.
    void ForceRelease(Engine::TaskSource<> gone = {});

    // Ends when neither this screen nor the loading window of the application start is visible.
    Engine::Task<> UntilGoneAsync();

private:
    Engine::Task<> ShowAsync();
    Engine::Task<> OpenAsync();
    Engine::Task<> CloseAsync();
    Engine::Task<> LeaveAsync();
    void CloseOrFinish();
    void Finish();

    Engine::Frame& m_frame = Get();
    Velmora::Windows::WindowsService& m_windows = Get();
    StartupLoadingWindowLifetime& m_startupWindow = Get();
    Velmora::Ads::BannerSuppressionService& m_banner = Get();
    Analytics::LoadingScreenAnalytics& m_analytics = Get();
    Velmora::Memory::MemoryContextSource m_memory;

    int m_holders = 0;
    double m_acquired = 0;
    Velmora::Windows::WindowsInstanceToken m_window;
    bool m_isOpening = false;
    bool m_isClosing = false;
    std::optional<Engine::DisposableAction> m_suppression;
    std::vector<Engine::TaskSource<>> m_waiting;
    Engine::TaskScope m_work;
};

}
