#pragma once

#include <memory>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Interface/Area.h"
#include "Engine/Movement/Ease.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarConfig.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Services::NavigationBar {

// Opens and closes the pages of the tabs.
class INavigationHandler {
public:
    virtual ~INavigationHandler() = default;
    virtual void Initialize(const NavigationBarConfig& config, Velmora::Memory::MemoryContext memory) = 0;
    virtual Engine::Task<> Navigate(NavigationRequest request) = 0;
    virtual Engine::Task<> CloseAsync() = 0;
};

class ITransition {
public:
    virtual ~ITransition() = default;
    virtual Engine::Task<> Play(Engine::Area& page, float seconds, Engine::Ease ease) = 0;
};
// Not used yet.
class IPageTransitionStrategy {
public:
    virtual ~IPageTransitionStrategy() = default;
    // The parameters are the indices of the two buttons, counted from the left.
    virtual ITransition& GetInTransition(int32_t previous, int32_t current) = 0;
    virtual ITransition& GetOutTransition(int32_t previous, int32_t current) = 0;
};

// Maps a tab to the window of its page.
class IWindowIdMapper {
public:
    virtual ~IWindowIdMapper() = default;
    virtual Velmora::Windows::WindowRegistrationId Map(std::string_view id) const = 0;
};
class IPayloadMapper {
public:
    virtual ~IPayloadMapper() = default;
    virtual Velmora::Windows::AnyPayload Map(const Velmora::Windows::WindowRegistrationId& window) const = 0;
};

// Access to the pages while a menu with the navigation bar is open. After EndActivity, all calls throw
// std::logic_error.
class NavigationActivity {
public:
    explicit NavigationActivity(INavigationHandler& handler) : m_handler(&handler) {}

    Engine::Task<> Navigate(NavigationRequest request) { return Handler().Navigate(std::move(request)); }
    Engine::Task<> CloseAsync() { return Handler().CloseAsync(); }

private:
    friend class NavigationService;
    INavigationHandler& Handler() const;

    INavigationHandler* m_handler;
};

// The navigation bar at the bottom of the menu. If its feature flag is off, there is no bar and no activity.
class NavigationService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    bool Enabled() const;

    // Loads the configuration of the bar for the next activity.
    Engine::Task<> InitializeAsync(Velmora::Memory::MemoryContext memory, Engine::CancellationToken token = {});

    // Call BeginActivity and EndActivity alternately. While the feature flag is on, calls in the wrong order throw
    // std::logic_error. The flag may change between the two calls.
    std::shared_ptr<NavigationActivity> BeginActivity();
    void EndActivity();
    // Null if there is no activity.
    const std::shared_ptr<NavigationActivity>& CurrentActivity() const { return m_activity; }

private:
    Velmora::Memory::MemoryContextSource m_memory;
    std::shared_ptr<NavigationActivity> m_activity;
    bool m_hasBegunWithoutBar = false;
};

}
