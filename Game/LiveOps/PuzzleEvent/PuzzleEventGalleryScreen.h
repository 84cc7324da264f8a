#pragma once

#include "Game/LiveOps/PuzzleEvent/PuzzleEventArtworkView.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"

namespace Game::LiveOps::PuzzleEvent {

// `chosen` receives the id of the selected picture, or an empty string if the player leaves the event.
struct PuzzleEventGalleryPayload {
    PuzzleEventGalleryStorage pictures;
    std::string placement;
    Answer<std::string> chosen;
};

// Completing and Unlocking are changes whose animation has not been shown yet.
enum class ArtworkViewState : uint8_t { Locked, InProgress, Completed, Completing, Unlocking };
ArtworkViewState StateOf(const Saves::PuzzleEventArtworkData& artwork);

class PuzzleEventGalleryArtworkView : public BaseView {
public:
    Signal<> OnSelected;

    void Initialize(const Saves::PuzzleEventArtworkData& artwork, const PuzzleEventPicture& image);
    ArtworkViewState State() const { return m_state; }
    Task<> ShowTransitionAsync();
    void PlayLockedAnimation() { m_animator->Play("refuse"); }

private:
    Control<Animator> m_animator{this, ""};
    Control<Button> m_button{this, "", OnSelected};
    Control<Object> m_artworkPlace{this, "Artwork"};
    Control<Label> m_parts{this, "Parts"};
    ArtworkViewState m_state = ArtworkViewState::Locked;
};

struct IPuzzleEventGalleryScreen : IContract {
    Signal<> Arrived, ClosePressed, InfoPressed;
    Signal<std::string> ItemSelected;

    virtual void ShowArtworks(const std::vector<Saves::PuzzleEventArtworkData>& artworks,
                              const PuzzleEventGalleryStorage& pictures) = 0;
    virtual PuzzleEventGrandPrizeView& GrandPrize() = 0;
    virtual void UpdateCurrency(int32_t tokens) = 0;
    virtual void UpdateTimer(const std::string& text) = 0;
    // Shows a hand at the first picture. Nothing else can be tapped.
    virtual void ShowTutorial() = 0;
    virtual void PlayLockedAnimation(const std::string& puzzleId) = 0;
    // `onShown` is called when the animation of a picture begins.
    virtual Task<> ShowTransitionsAsync(std::function<void(const std::string& puzzleId)> onShown) = 0;
};

class PuzzleEventGalleryScreenView : public AnimatedWindowView, public IPuzzleEventGalleryScreen {
public:
    void PreInitialize() override;
    void AfterShow() override { Arrived.Fire(); }

private:
    void ShowArtworks(const std::vector<Saves::PuzzleEventArtworkData>& artworks,
                      const PuzzleEventGalleryStorage& pictures) override;
    PuzzleEventGrandPrizeView& GrandPrize() override { return *m_grandPrize; }
    void UpdateCurrency(int32_t tokens) override {
        m_tokens->SetText(std::to_string(tokens));
        m_toPlace->SetTextByKey("PuzzleEvent/ToPlace", {std::to_string(tokens)});
    }
    void UpdateTimer(const std::string& text) override { m_time->SetTextOrKey(text); }
    void ShowTutorial() override;
    void PlayLockedAnimation(const std::string& puzzleId) override;
    Task<> ShowTransitionsAsync(std::function<void(const std::string& puzzleId)> onShown) override;

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_info{this, "Info", InfoPressed, Blocked::DuringShow};
    Control<Label> m_time{this, "Time"};
    Control<Object> m_grandPrizePlace{this, "GrandPrize"};
    PuzzleEventGrandPrizeView* m_grandPrize = nullptr;
    Control<Label> m_tokens{this, "TokensCount"};
    Control<Label> m_toPlace{this, "Words"};
    Control<Object> m_tokensPanel{this, "Tokens"};
    Control<Label> m_hint{this, "Hint"};
    Control<Object> m_list{this, "Artworks"};
    Control<Object> m_tutorial{this, "Tutorial"};
    Control<Object> m_hand{this, "Hand"};
    std::vector<std::pair<std::string, PuzzleEventGalleryArtworkView*>> m_artworks;
};

class PuzzleEventGalleryScreenPresenter : public Presenter<IPuzzleEventGalleryScreen, PuzzleEventGalleryPayload> {
public:
    using Presenter::Presenter;

private:
    void Initialize() override;
    Task<> PlayOpeningAsync();
    Task<> Select(std::string puzzleId);
    Task<> LeaveAsync(std::string chosen);
    void TapFeedback();

    PuzzleEventSystem& m_puzzle = Get<PuzzleEventSystem>();
    bool m_isLeaving = false;
    bool m_isChanging = false;  // completed and unlocked pictures are being animated
};

}
