#include "Game/LiveOps/BirthdayOffer/BirthdayOfferPopupController.h"

#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::LiveOps::BirthdayOffer {

using Engine::DisposableAction;

BirthdayOfferPopupController::BirthdayOfferPopupController(Engine::Container& services)
    : FeaturePopupController(services, "Birthday offer"), m_work(Services()) {}

Task<> BirthdayOfferPopupController::ShowAsync(std::string placement, std::string editionId,
                                               std::function<void()> onOpened) {
    return m_work.Join(Show(std::move(placement), std::move(editionId), std::move(onOpened)));
}

Task<> BirthdayOfferPopupController::Show(std::string placement, std::string editionId, std::function<void()> onOpened) {
    if (m_loading || IsPopupOpen()) {
        co_await WarnAlreadyShown();
        co_return;
    }
    const auto loading = m_loading = std::make_shared<int>();
    const DisposableAction loaded([&] {
        if (m_loading == loading) m_loading.reset();
    });

    // Keeps the pictures loaded until the window has closed.
    const auto memory = std::make_shared<Velmora::Memory::MemoryContextSource>(
        Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource());
    const auto skin = m_contents.BuildSkin(m_rewards.GetEditionEntry(editionId));
    auto header = m_prefabs.LoadPrefabAsync(skin.popupHeaderAssetKey, *memory);
    auto illustration = m_prefabs.LoadPrefabAsync(skin.popupIllustrationAssetKey, *memory);
    Services::Windows::BirthdayOfferPopupPayload payload{.placement = std::move(placement),
                                                         .editionId = std::move(editionId)};
    payload.headerTemplate = co_await std::move(header);
    payload.illustrationTemplate = co_await std::move(illustration);
    payload.templates = memory;
    if (m_loading != loading) {
        m_logger.Debug("{0} Birthday offer popup closed while loading skin assets, aborting show", LogTag);
        co_return;
    }
    m_loading.reset();
    co_await ShowPopupAsync(Services::Windows::GameWindowsNames::BirthdayOfferPopup, std::move(payload),
                            std::move(onOpened));
}

void BirthdayOfferPopupController::TryClosePopupWithCompletion() {
    m_loading.reset();
    if (!m_isPresenterClosing) FeaturePopupController::TryClosePopupWithCompletion();
}

DisposableAction BirthdayOfferPopupController::NotifyPresenterClosing() {
    m_isPresenterClosing = true;
    return DisposableAction([this] { m_isPresenterClosing = false; });
}

}
