#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"

#include "Engine/Application/Application.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"

namespace Game::Services::LoadingScreen {

using Engine::Task;
using Engine::TaskSource;

LoadingScreenService::LoadingScreenService(Engine::Container& services)
    : ServiceUser(services), m_memory(Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource()),
      m_work(m_frame.Errors()) {}

LoadingScreenService::Releaser LoadingScreenService::Acquire() {
    if (++m_holders == 1) {
        m_acquired = m_frame.Time(Engine::TimeKind::Real);
        if (!m_suppression) m_suppression = m_banner.SuppressBanner("LoadingScreenService");
        if (!m_window && !m_isOpening && !m_isClosing) m_work.Run(ShowAsync());
        m_analytics.SendLoadingScreenShowEvent();
    }
    return {*this};
}

void LoadingScreenService::Release(TaskSource<> gone) {
    if (m_holders > 1) {
        --m_holders;
        gone.SetValue();
    } else {
        ForceRelease(std::move(gone));
    }
}

void LoadingScreenService::ForceRelease(TaskSource<> gone) {
    if (m_holders == 0) {
        gone.SetValue();
        return;
    }
    m_holders = 0;
    m_waiting.push_back(std::move(gone));
    CloseOrFinish();
}

Task<> LoadingScreenService::UntilGoneAsync() {
    co_await m_frame.Until([this] { return !m_window && !m_isOpening && !m_isClosing && !m_startupWindow.IsOpen(); });
}

// Called when the last holder has released the screen. If the screen is still opening or closing at that time, this is
// called again afterwards.
void LoadingScreenService::CloseOrFinish() {
    if (m_isOpening) return;
    if (!m_window) {
        Finish();
    } else if (!m_isClosing) {
        m_work.Run(CloseAsync());
    }
}

void LoadingScreenService::Finish() {
    m_suppression.reset();
    for (auto& gone : std::exchange(m_waiting, {})) gone.SetValue();
}

Task<> LoadingScreenService::ShowAsync() {
    m_isOpening = true;
    auto opening = OpenAsync();
    co_await opening.Settled();
    m_isOpening = false;
    if (m_holders == 0) CloseOrFinish();
    opening.Take();
}

Task<> LoadingScreenService::OpenAsync() {
    const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Windows::GameWindowsNames::LoadingScreen);
    m_window = co_await m_windows.ShowAsync(id, m_memory);
    co_await m_startupWindow.CloseAsync();
}

Task<> LoadingScreenService::CloseAsync() {
    m_isClosing = true;
    auto leaving = LeaveAsync();
    co_await leaving.Settled();
    m_isClosing = false;
    if (m_holders == 0) {
        CloseOrFinish();
    } else if (!m_window) {
        // The screen was acquired again during its closing animation.
        m_work.Run(ShowAsync());
    }
    leaving.Take();
}

Task<> LoadingScreenService::LeaveAsync() {
    const double shown = m_frame.Time(Engine::TimeKind::Real) - m_acquired;
    if (shown < MinTimeToShowInSeconds) co_await m_frame.Seconds(MinTimeToShowInSeconds - shown);
    if (m_holders == 0) co_await Get<Engine::Application>().Prepared();
    if (m_holders > 0) co_return;
    co_await std::exchange(m_window, {}).CloseAsync();
    // Lets the waiting callers continue. Usually `Finish` does this, but it is not called if the screen has been
    // acquired again meanwhile.
    if (m_holders > 0) {
        for (auto& gone : std::exchange(m_waiting, {})) gone.SetValue();
    }
}

}
