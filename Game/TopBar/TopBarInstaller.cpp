#include "Game/TopBar/TopBarInstaller.h"

#include "Engine/Application/Application.h"
#include "Game/Services/Interface/TopBar/TopBarInstaller.h"
#include "Game/TopBar/Hood.h"
#include "Game/TopBar/HoodCoinsCounter.h"
#include "Game/TopBar/HoodLivesCounter.h"
#include "Game/TopBar/HoodStarsCounter.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::TopBar {

using Services::TopBar::HoodCounterId;
using Services::TopBar::HoodCounterPresenterFactory;
using Services::TopBar::IHoodCounterAvailabilityProvider;

void InstallTopBar(Engine::Container& container) {
    Services::TopBar::InstallTopBar(container);
    Velmora::Windows::WindowsBuilder(container)
        .RegisterPresenter<HoodPresenter, HoodView>()
        .As(GameWindowsNames::Hood)
        .WithReference("TopBar/Hood", Velmora::Windows::Looks::Both);
    auto& counters = container.Get<HoodCounterPresenterFactory>();
    counters.Register<HoodCoinsCounterPresenter, HoodCoinsCounterView>(HoodCounterId::Coins);
    counters.Register<HoodLivesCounterPresenter, HoodLivesCounterView>(HoodCounterId::Lives);
    counters.Register<HoodStarsCounterPresenter, HoodStarsCounterView>(HoodCounterId::Stars);
    Register<DisplayedStars>(container);
    Register<HoodStarsCounterAvailabilityProvider, IHoodCounterAvailabilityProvider>(container);
}

void AddTopBarTypes(Engine::Application& application) {
    application.types.Add<LivesIconAnimationTriggerHandler>("LivesIconAnimationTriggerHandler");
}

}
