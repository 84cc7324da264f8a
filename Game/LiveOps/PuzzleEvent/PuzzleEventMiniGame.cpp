#include "Game/LiveOps/PuzzleEvent/PuzzleEventMiniGame.h"

#include "Game/LiveOps/PuzzleEvent/PuzzleEventArtworkPopup.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventGalleryScreen.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::LiveOps::PuzzleEvent {

namespace Keys = PuzzleEventAnalyticsKeys;

PuzzleEventMiniGameController::PuzzleEventMiniGameController(Engine::Container& services)
    : ServiceUser(services), m_visit(Get<Engine::Frame>().Errors()) {}

Task<> PuzzleEventMiniGameController::Initialize(Session::MiniGameContext&) {
    m_memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    m_pictures = co_await m_puzzle.LoadDynamicAsset(m_memory);
    co_await Get<Velmora::Windows::StateWindows>().ShowAsync(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::PuzzleEventBackground));
}

Task<> PuzzleEventMiniGameController::DeInitialize() {
    m_visit.EndAll();
    m_puzzle.OnGameLeft();
    co_return;
}

Task<> PuzzleEventMiniGameController::ShowAsync(const Velmora::Windows::WindowId& window,
                                                Velmora::Windows::AnyPayload payload) {
    return Get<Velmora::Windows::StateWindows>().ShowAsync(Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(window),
                                                           std::move(payload));
}

Task<> PuzzleEventMiniGameController::VisitAndLeaveAsync() {
    auto visit = VisitAsync();
    co_await visit.Settled();
    if (visit.Error()) {
        Get<Velmora::Logging::IGlobalLogger>().Error(visit.Error(), "{0} a screen failed", "[PuzzleEvent]");
    }
    Get<Session::MiniGameService>().ExitMiniGame(Services::LiveOps::FeatureIds::PuzzleEvent);
}

Task<> PuzzleEventMiniGameController::VisitAsync() {
    // The event may have ended since the player tapped on its button.
    if (!m_puzzle.IsWidgetActive() && !m_puzzle.IsEventCompleted()) co_return;
    if (m_puzzle.IsGiftPopupAvailable()) {
        co_await ShowGiftPopup();
        // If the player has closed the popup without taking the gift, the gallery does not open. Its tutorial says that
        // won levels give puzzle pieces, but they give none before the gift is taken.
        if (m_puzzle.IsGiftPopupAvailable()) co_return;
    }

    std::string placement = Keys::Widget;
    std::string picture;
    if (m_puzzle.CurrentArtwork() && m_puzzle.IsBuyPuzzleTutorialShown()) {
        picture = m_puzzle.CurrentArtwork()->puzzleId.value_or("");
    }
    while (true) {
        if (picture.empty()) {
            picture = co_await ShowArtworksGallery(placement);
            placement = Keys::GalleryPopup;
        }
        if (picture.empty() || !co_await ShowArtworkPopup(picture, placement)) co_return;
        picture.clear();
        placement = Keys::ArtworkPopup;
    }
}

Task<> PuzzleEventMiniGameController::ShowGiftPopup() {
    Engine::TaskSource<> done;
    co_await ShowAsync(GameWindowsNames::PuzzleEventWelcomePopupRewardView, PuzzleEventWelcomePopupPayload{done});
    co_await done.Wait();
}

Task<std::string> PuzzleEventMiniGameController::ShowArtworksGallery(std::string placement) {
    Engine::TaskSource<std::string> chosen;
    co_await ShowAsync(GameWindowsNames::PuzzleEventGalleryScreenView,
                       PuzzleEventGalleryPayload{m_pictures ? *m_pictures : PuzzleEventGalleryStorage(), placement, chosen});
    co_return co_await chosen.Wait();
}

Task<bool> PuzzleEventMiniGameController::ShowArtworkPopup(std::string puzzleId, std::string placement) {
    Engine::TaskSource<bool> toGallery;
    co_await ShowAsync(
        GameWindowsNames::PuzzleEventArtworkPopupView,
        PuzzleEventArtworkPayload{puzzleId, m_pictures ? m_pictures->GetSpriteByName(puzzleId) : PuzzleEventPicture(),
                                  placement, toGallery});
    co_return co_await toGallery.Wait();
}

}
