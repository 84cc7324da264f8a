#pragma once

#include "Engine/Tasks/SharedTasks.h"
#include "Game/Services/Interface/NavigationBar/NavigationService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::MainScreen {

class WindowIdMapper : public Services::NavigationBar::IWindowIdMapper {
public:
    Velmora::Windows::WindowRegistrationId Map(std::string_view id) const override {
        return Velmora::Windows::WindowRegistrationId(id);
    }
};

class PayloadMapper : public Services::NavigationBar::IPayloadMapper {
public:
    Velmora::Windows::AnyPayload Map(const Velmora::Windows::WindowRegistrationId& window) const override {
        if (window != GameWindowsNames::ShopView) return {};
        return ShopWindowPayload{
            .placement = "main", .invokeSource = Services::LayerCommunication::InvokeSource::MainScreen, .isSection = true};
    }
};

// Opens the pages of the menu, one at a time. If there are new requests while a page opens or closes, only the last one
// is carried out afterwards.
class WindowNavigationHandler : public Services::NavigationBar::INavigationHandler, Engine::ServiceUser {
public:
    explicit WindowNavigationHandler(Engine::Container& services);

    void Initialize(const Services::NavigationBar::NavigationBarConfig&, Velmora::Memory::MemoryContext memory) override {
        m_memory = std::move(memory);
    }
    Task<> Navigate(Services::NavigationBar::NavigationRequest request) override;
    Task<> CloseAsync() override;

private:
    struct Page {
        std::string id;
        Velmora::Windows::WindowsInstanceToken window;
    };

    Task<> ApplyRequest();
    Task<> ApplyRequestAsync();
    Task<> OpenAsync(Services::NavigationBar::NavigationRequest request);

    Velmora::Memory::MemoryContext m_memory;
    std::optional<Services::NavigationBar::NavigationRequest> m_wanted;
    std::optional<Page> m_page;
    Engine::SharedTasks<int> m_work;
};

}
