#pragma once

#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"
#include "Game/Session/MiniGames.h"
#include "Modules/Windows/AnyPayload.h"
#include "Modules/Windows/WindowId.h"

namespace Game::LiveOps::PuzzleEvent {

// Shows the screens of the event until the player leaves.
class PuzzleEventMiniGameController : public Session::IMiniGameLogicController, Engine::ServiceUser {
public:
    explicit PuzzleEventMiniGameController(Engine::Container& services);

    Task<> Initialize(Session::MiniGameContext& context) override;
    void OnReadyToShow() override { m_visit.Run(VisitAndLeaveAsync()); }
    Task<> DeInitialize() override;

private:
    Task<> VisitAndLeaveAsync();
    Task<> VisitAsync();
    Task<> ShowGiftPopup();
    // Returns the id of the selected picture, or an empty string if the player leaves.
    Task<std::string> ShowArtworksGallery(std::string placement);
    // Returns false if the player leaves.
    Task<bool> ShowArtworkPopup(std::string puzzleId, std::string placement);
    Task<> ShowAsync(const Velmora::Windows::WindowId& window, Velmora::Windows::AnyPayload payload);

    PuzzleEventSystem& m_puzzle = Get<PuzzleEventSystem>();
    Velmora::Memory::MemoryContextSource m_memory;
    const PuzzleEventGalleryStorage* m_pictures = nullptr;  // null if they could not be loaded
    Engine::TaskScope m_visit;
};

class PuzzleEventLauncher : public Session::IMiniGameLauncher, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    std::string MiniGameId() const override { return std::string(Services::LiveOps::FeatureIds::PuzzleEvent); }
    std::unique_ptr<Session::IMiniGameLogicController> CreateLogicController() override {
        return std::make_unique<PuzzleEventMiniGameController>(Services());
    }
};

}
