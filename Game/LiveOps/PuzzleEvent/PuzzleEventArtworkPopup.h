#pragma once

#include "Game/LiveOps/PuzzleEvent/PuzzleEventArtworkView.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::PuzzleEvent {

// `toGallery` receives true if the player goes to the gallery, and false if the player leaves the event.
struct PuzzleEventArtworkPayload {
    std::string puzzleId;
    PuzzleEventPicture image;
    std::string placement;
    Answer<bool> toGallery;
};

struct IPuzzleEventArtworkPopup : IContract {
    Signal<> ClosePressed, ToGalleryPressed, InfoPressed;
    Signal<int32_t> PartPressed;

    virtual void ShowArtwork(int32_t number, const PuzzleEventPicture& image, const ArtworkParts& parts,
                             int32_t tokensPerWin) = 0;
    virtual void HideTokensPerWin() = 0;
    virtual void ShowAward(std::span<const Shop::GameRewardEntry> award, bool isClaimed,
                           const Shop::SpecialPackViewContentBuilder& builder) = 0;
    virtual PuzzleEventGrandPrizeView& GrandPrize() = 0;
    virtual void UpdateCurrency(int32_t tokens) = 0;
    virtual void UpdateTimer(const std::string& text) = 0;
    virtual void Unlock(int32_t part) = 0;
    virtual void Refuse(int32_t part) = 0;
    // Shows a hand at the part to buy. Until the player buys it, nothing else can be tapped.
    virtual void ShowTutorialHand(int32_t part) = 0;
    virtual void BlockTouches() = 0;
    // Plays the animation of a completed picture. For the last picture, the chest with the grand prize opens as well.
    virtual Task<> CelebrateAsync(bool isLast) = 0;
};

class PuzzleEventArtworkPopupView : public AnimatedWindowView, public IPuzzleEventArtworkPopup {
public:
    void PreInitialize() override;

private:
    void ShowArtwork(int32_t number, const PuzzleEventPicture& image, const ArtworkParts& parts,
                     int32_t tokensPerWin) override;
    void HideTokensPerWin() override { m_perWin->Owner().SetActive(false); }
    void ShowAward(std::span<const Shop::GameRewardEntry> award, bool isClaimed,
                   const Shop::SpecialPackViewContentBuilder& builder) override;
    PuzzleEventGrandPrizeView& GrandPrize() override { return *m_grandPrize; }
    void UpdateCurrency(int32_t tokens) override;
    void UpdateTimer(const std::string& text) override { m_time->SetTextOrKey(text); }
    void Unlock(int32_t part) override;
    void Refuse(int32_t part) override { m_artwork->Cover(part)->Refuse(); }
    void ShowTutorialHand(int32_t part) override;
    void BlockTouches() override { ChangeInteractable(false); }
    Task<> CelebrateAsync(bool isLast) override;

    Control<Animator> m_celebration{this, "Content"};
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_gallery{this, "ToGallery", ToGalleryPressed, Blocked::DuringShow};
    Control<Button> m_info{this, "Info", InfoPressed, Blocked::DuringShow};
    Control<Label> m_title{this, "Title"};
    Control<Label> m_time{this, "Time"};
    Control<Object> m_grandPrizePlace{this, "GrandPrize"};
    PuzzleEventGrandPrizeView* m_grandPrize = nullptr;
    Control<Object> m_artworkPlace{this, "Artwork"};
    PuzzleEventArtworkView* m_artwork = nullptr;
    Control<Label> m_tokens{this, "TokensCount"};
    Control<Label> m_perWin{this, "PerWin"};
    Control<Object> m_award{this, "Award"};
    Control<Object> m_claimed{this, "Claimed"};
    Control<Object> m_tutorial{this, "Tutorial"};
    Control<Object> m_hand{this, "Hand"};
};

// The screen on which the player buys the parts of a picture.
class PuzzleEventArtworkPopupPresenter : public Presenter<IPuzzleEventArtworkPopup, PuzzleEventArtworkPayload> {
public:
    using Presenter::Presenter;

private:
    void Initialize() override;
    void Buy(int32_t part);
    Task<> ClaimRewardAsync();
    Task<> LeaveAsync(bool toGallery);
    void TapFeedback();

    PuzzleEventSystem& m_puzzle = Get<PuzzleEventSystem>();
    Services::Audio::AudioSourceManager& m_audio = Get();
    Velmora::Input::IVibrationService& m_vibration = Get();
    bool m_isLeaving = false;
};

}
