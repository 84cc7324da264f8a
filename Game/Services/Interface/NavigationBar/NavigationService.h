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

// Opens the pages.
class INavigationHandler {
public:
    virtual ~INavigationHandler() = default;
    virtual void Initialize(const NavigationBarConfig& config, Velmora::Memory::MemoryContext memory) = 0;
    virtual Engine::Task<> Navigate(NavigationRequest request) = 0;
    virtual Engine::Task<> CloseAsync() = 0;
};

// The movement of a page that comes or goes.
class ITransition {
public:
    virtual ~ITransition() = default;
    virtual Engine::Task<> Play(Engine::Area& page, float seconds, Engine::Ease ease) = 0;
};
// Chooses the movements when the player changes the tab. The tabs do not use it yet.
class IPageTransitionStrategy {
public:
    virtual ~IPageTransitionStrategy() = default;
    // Both take the places of the two buttons, counted from the left.
    virtual ITransition& GetInTransition(int32_t previous, int32_t current) = 0;
    virtual ITransition& GetOutTransition(int32_t previous, int32_t current) = 0;
};

// Which window is the page of a tab, and what it is opened with.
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

// One visit of a menu that has the bar. After its end every call throws std::logic_error.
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

// The bar at the foot of the menu, if the player has it. Without it there never is an activity.
class NavigationService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    bool Enabled() const;

    // Loads what the bar needs, for one activity.
    Engine::Task<> InitializeAsync(Velmora::Memory::MemoryContext memory, Engine::CancellationToken token = {});

    // Each ends what the other has begun, also if the player got or lost the bar meanwhile. The wrong order throws
    // std::logic_error.
    std::shared_ptr<NavigationActivity> BeginActivity();
    void EndActivity();
    // Null if there is none.
    const std::shared_ptr<NavigationActivity>& CurrentActivity() const { return m_activity; }

private:
    Velmora::Memory::MemoryContextSource m_memory;
    std::shared_ptr<NavigationActivity> m_activity;
    bool m_hasBegunWithoutBar = false;
};

}
