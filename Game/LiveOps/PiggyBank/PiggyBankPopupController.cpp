#include "Game/LiveOps/PiggyBank/PiggyBankPopupController.h"

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"

namespace Game::LiveOps::PiggyBank {

using namespace Services::Windows;

PiggyBankPopupController::PiggyBankPopupController(Engine::Container& services)
    : FeaturePopupController(services, "Piggy bank"), m_work(Services()) {}

Task<> PiggyBankPopupController::ShowPopupAsync(PiggyBankPopupRequest request, float timerSecondsLeft,
                                                std::function<void()> startTimer) {
    PiggyBankPopupPayload payload{.offerType = Data<Saves::PiggyBankData>().offerType,
                                  .timerSecondsLeft = timerSecondsLeft,
                                  .placement = request.placement,
                                  .needShowProgress = request.showProgress};
    const auto onOpened = [this, request = std::move(request), startTimer = std::move(startTimer)] {
        startTimer();
        if (request.showTutorial || m_firstShowReady) m_work.Run(ShowInfoPopupAsync(request.placement, request.art));
        m_firstShowReady = m_newShowReady = false;
    };
    return FeaturePopupController::ShowPopupAsync(GameWindowsNames::PiggyBankPopup, std::move(payload), onOpened);
}

Task<> PiggyBankPopupController::ShowInfoPopupAsync(std::string placement, Art art) {
    return m_work.Join(ShowInfo(std::move(placement), art));
}

Task<> PiggyBankPopupController::ShowInfo(std::string placement, Art art) {
    if (m_info) co_return;
    const Info info;
    m_info = info;
    const Engine::DisposableAction gone([this, info] {
        m_info.reset();
        Engine::TaskSource(info.gone).SetValue();
    });
    const auto& window =
        art == Art::Alternative ? GameWindowsNames::AlternativePiggyBankInfoPopup : GameWindowsNames::PiggyBankInfoPopup;
    const auto memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    auto token = co_await Get<Velmora::Windows::WindowsService>().ShowAsync(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(window),
        PiggyBankInfoPopupPayload{.awaiter = info.read, .placement = std::move(placement)}, memory);
    if (!token) co_return;
    co_await info.read.Wait();
    co_await token.CloseAsync();
}

void PiggyBankPopupController::TryClosePopupWithCompletion() {
    if (m_info) {
        m_work.Run(CloseInfoFirst(*m_info));
    } else {
        FeaturePopupController::TryClosePopupWithCompletion();
    }
}

Task<> PiggyBankPopupController::CloseInfoFirst(Info info) {
    info.read.SetValue();
    co_await info.gone.Wait();
    FeaturePopupController::TryClosePopupWithCompletion();
}

}
