#include "Game/LiveOps/CascadeEvents/CascadeEventsInstaller.h"

#include "Game/LiveOps/CascadeEvents/CascadeEventPopup.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventsProgressBarPresenter.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::CascadeEvents {

void InstallCascadeEvents(Engine::Container& container) {
    RegisterEvent<CascadeEventsService, Services::LiveOps::ICascadeEventService, Board::ICascadeEventStatus,
                  Board::ICascadeEventProgressTrigger>(container);
    Register<CascadeEventsProgressBarPresenter, Services::LiveOps::ICascadeEventsProgressBar>(container);

    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<CascadeEventsPopupPresenter, CascadeEventPopupView>()
        .As(GameWindowsNames::CascadeEventPopup)
        .WithReference("LiveOps/CascadeEvents/Popup", Velmora::Windows::Looks::Both);
}

}
