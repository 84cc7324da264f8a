#include "Game/LiveOps/PuzzleEvent/PuzzleEventGalleryScreen.h"

#include "Engine/Interface/Canvas.h"
#include "Game/LiveOps/Events/EventCountdown.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::LiveOps::PuzzleEvent {

using Services::Audio::AudioClipType;
using Services::Audio::AudioSourceManager;
using Services::LayerCommunication::PuzzleEventLayerEvent;
using Velmora::Input::VibrationType;
using enum ArtworkViewState;

ArtworkViewState StateOf(const Saves::PuzzleEventArtworkData& artwork) {
    if (artwork.shouldShowTransition) return artwork.isRewardClaimed ? Completing : Unlocking;
    if (!artwork.isUnlocked) return Locked;
    return artwork.isRewardClaimed ? Completed : InProgress;
}

void PuzzleEventGalleryArtworkView::Initialize(const Saves::PuzzleEventArtworkData& artwork,
                                               const PuzzleEventPicture& image) {
    constexpr const char* Looks[] = {"locked", "open", "done", "open", "locked"};
    m_state = StateOf(artwork);
    const auto parts = artwork.parts.value_or(ArtworkParts());
    // A locked picture is shown without covers, because the lock already darkens the whole picture.
    auto& picture = Add<PuzzleEventArtworkView>(*m_artworkPlace, "LiveOps/PuzzleEvent/Framed");
    picture.Show(image, artwork.isUnlocked ? parts : ArtworkParts(), PuzzleEventArtworkView::Prices::Hidden);
    const auto bought = std::ranges::count_if(parts, &Saves::PuzzleEventArtworkPartData::isBought);
    m_parts->SetText(std::to_string(bought) + " / " + std::to_string(parts.size()));
    m_animator->Play(Looks[static_cast<size_t>(m_state)]);
}

Task<> PuzzleEventGalleryArtworkView::ShowTransitionAsync() {
    co_await m_animator->PlayToEnd(m_state == Completing ? "complete" : "unlock");
}

void PuzzleEventGalleryScreenView::PreInitialize() {
    m_grandPrize = &Add<PuzzleEventGrandPrizeView>(*m_grandPrizePlace, "LiveOps/PuzzleEvent/GrandPrize");
}

void PuzzleEventGalleryScreenView::ShowArtworks(const std::vector<Saves::PuzzleEventArtworkData>& artworks,
                                                const PuzzleEventGalleryStorage& pictures) {
    for (const auto& artwork : artworks) {
        const std::string id = artwork.puzzleId.value_or("");
        auto& view = Add<PuzzleEventGalleryArtworkView>(*m_list, "LiveOps/PuzzleEvent/GalleryArtwork");
        view.Initialize(artwork, pictures.GetSpriteByName(id));
        On(view.OnSelected, [this, id] { ItemSelected.Fire(id); });
        m_artworks.emplace_back(id, &view);
    }
    const bool isAllDone = !artworks.empty() && std::ranges::all_of(artworks, &Saves::PuzzleEventArtworkData::isCompleted);
    m_tokensPanel->SetActive(!isAllDone);
    m_hint->SetTextByKey(isAllDone ? "PuzzleEvent/AllComplete" : "PuzzleEvent/Hint");
}

void PuzzleEventGalleryScreenView::ShowTutorial() {
    if (m_artworks.empty()) return;
    Object& first = m_artworks.front().second->Owner();
    first.Add<Engine::Canvas>().order = m_tutorial->Get<Engine::Canvas>()->order + 1;
    m_tutorial->SetActive(true);
    m_hand->SetParent(first);
    m_hand->Get<Engine::Area>()->offset = {60, -120};
}

void PuzzleEventGalleryScreenView::PlayLockedAnimation(const std::string& puzzleId) {
    for (const auto& [id, view] : m_artworks) {
        if (id == puzzleId) return view->PlayLockedAnimation();
    }
}

Task<> PuzzleEventGalleryScreenView::ShowTransitionsAsync(std::function<void(const std::string& puzzleId)> onShown) {
    for (const auto state : {Completing, Unlocking}) {
        for (const auto& [id, view] : m_artworks) {
            if (view->State() != state) continue;
            onShown(id);
            co_await view->ShowTransitionAsync();
        }
    }
}

void PuzzleEventGalleryScreenPresenter::Initialize() {
    On(View().ClosePressed, [this] { return LeaveAsync(""); });
    On(View().InfoPressed, [this] {
        TapFeedback();
        return m_puzzle.ShowForceTutorialPopup();
    });
    On(View().ItemSelected, [this](const std::string& puzzleId) { return Select(puzzleId); });
    KeepWhileOpen(
        Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<PuzzleEventLayerEvent>([this](const auto& event) {
            if (event.eventType == PuzzleLayerEventType::UpdateCurrencyAmount)
                View().UpdateCurrency(m_puzzle.TokensAmount());
        }));
    View().ShowArtworks(m_puzzle.Artworks(), Payload().pictures);
    View().GrandPrize().Show(m_puzzle.ArtworksComplete(), m_puzzle.Artworks().size(), m_puzzle.GrandAward(),
                             Get<Shop::SpecialPackViewContentBuilder>());
    View().UpdateCurrency(m_puzzle.TokensAmount());
    RunWhileOpen([this] {
        return CountDownAsync(Services(), m_puzzle, "Widget/Timer/Finished",
                              [this](const std::string& text) { View().UpdateTimer(text); });
    });
    On(View().Arrived, [this] { RunWhileOpen([this] { return PlayOpeningAsync(); }); });
    Get<PuzzleEventAnalytics>().SendPopupShowEvent(PuzzleEventAnalyticsKeys::GalleryPopup, Payload().placement);
}

// Until the player has bought a part, the tutorial is shown every time the gallery opens.
Task<> PuzzleEventGalleryScreenPresenter::PlayOpeningAsync() {
    constexpr double Start = 0.1;
    co_await Get<Engine::Frame>().Seconds(Start);
    if (std::ranges::any_of(m_puzzle.Artworks(), &Saves::PuzzleEventArtworkData::shouldShowTransition)) {
        m_isChanging = true;
        co_await View().ShowTransitionsAsync(
            [this](const std::string& puzzleId) { m_puzzle.SetTransitionShownState(puzzleId); });
        m_isChanging = false;
    }
    if (m_puzzle.IsBuyPuzzleTutorialShown() || m_puzzle.Artworks().empty()) co_return;
    co_await m_puzzle.ShowForceTutorialPopup();
    View().ShowTutorial();
}

void PuzzleEventGalleryScreenPresenter::TapFeedback() {
    Get<AudioSourceManager>().PlayClip(AudioClipType::ButtonClip);
    Get<Velmora::Input::IVibrationService>().Play(VibrationType::RigidImpact);
}

Task<> PuzzleEventGalleryScreenPresenter::Select(std::string puzzleId) {
    const auto* artwork = m_puzzle.FindArtwork(puzzleId);
    if (m_isChanging || !artwork) co_return;
    if (artwork->isUnlocked) co_return co_await LeaveAsync(std::move(puzzleId));
    Get<Velmora::Input::IVibrationService>().Play(VibrationType::Warning);
    Get<AudioSourceManager>().PlayClip(AudioClipType::PuzzleEventLockTap);
    View().PlayLockedAnimation(puzzleId);
}

Task<> PuzzleEventGalleryScreenPresenter::LeaveAsync(std::string chosen) {
    if (std::exchange(m_isLeaving, true)) co_return;
    TapFeedback();
    co_await CloseAsync();
    Payload().chosen.SetValue(std::move(chosen));
}

}
