#include "Game/MainScreen/Tabs/WindowNavigationHandler.h"

namespace Game::MainScreen {

using Services::NavigationBar::NavigationRequest;

WindowNavigationHandler::WindowNavigationHandler(Engine::Container& services)
    : ServiceUser(services), m_work(Get<Engine::Frame>().Errors()) {}

Task<> WindowNavigationHandler::Navigate(NavigationRequest request) {
    m_wanted = std::move(request);
    return ApplyRequest();
}

Task<> WindowNavigationHandler::CloseAsync() {
    m_wanted.reset();
    return ApplyRequest();
}

Task<> WindowNavigationHandler::ApplyRequest() {
    return m_work.StartOrJoin(0, [this] { return ApplyRequestAsync(); });
}

Task<> WindowNavigationHandler::ApplyRequestAsync() {
    while (m_page || m_wanted) {
        if (m_page && m_wanted && m_page->id == m_wanted->id) co_return;
        if (m_page) {
            auto page = *std::exchange(m_page, {});
            co_await page.window.CloseAsync();
        } else {
            co_await OpenAsync(*m_wanted);
        }
    }
}

Task<> WindowNavigationHandler::OpenAsync(NavigationRequest request) {
    const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(
        Get<Services::NavigationBar::IWindowIdMapper>().Map(request.id));
    auto payload =
        request.payload
            ? request.payload
            : Get<Services::NavigationBar::IPayloadMapper>().Map(Velmora::Windows::WindowRegistrationId(request.id));
    // `m_page` is set even if the window cannot be opened and ShowAsync returns an empty token. Otherwise the loop in
    // ApplyRequestAsync would try to open the window again and again.
    m_page = Page{request.id, {}};
    auto& windows = Get<Velmora::Windows::WindowsService>();
    // The tab bar must be in front of the page, so that the player can leave it.
    constexpr auto BehindTheBar = Velmora::Windows::WindowType::Fullscreen;
    m_page->window = payload ? co_await windows.ShowAsync(id, std::move(payload), m_memory, BehindTheBar)
                             : co_await windows.ShowAsync(id, m_memory, BehindTheBar);
}

}
