#include "Game/LiveOps/PuzzleEvent/PuzzleEventArtworkPopup.h"

#include "Engine/Interface/Canvas.h"
#include "Game/LiveOps/Events/EventCountdown.h"
#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::LiveOps::PuzzleEvent {

using Services::Audio::AudioClipType;
using Services::LayerCommunication::PuzzleEventLayerEvent;
using Velmora::Input::VibrationType;

void PuzzleEventArtworkPopupView::PreInitialize() {
    m_grandPrize = &Add<PuzzleEventGrandPrizeView>(*m_grandPrizePlace, "LiveOps/PuzzleEvent/GrandPrize");
    m_artwork = &Add<PuzzleEventArtworkView>(*m_artworkPlace, "LiveOps/PuzzleEvent/Framed");
}

void PuzzleEventArtworkPopupView::ShowArtwork(int32_t number, const PuzzleEventPicture& image, const ArtworkParts& parts,
                                              int32_t tokensPerWin) {
    m_title->SetTextByKey("PuzzleEvent/Picture", {std::to_string(number)});
    m_perWin->SetTextByKey("PuzzleEvent/PerWin", {std::to_string(tokensPerWin)});
    m_perWin->Owner().SetActive(tokensPerWin > 0);
    m_artwork->Show(image, parts, PuzzleEventArtworkView::Prices::Shown);
    On(m_artwork->PartPressed, [this](int32_t part) { PartPressed.Fire(part); });
}

void PuzzleEventArtworkPopupView::ShowAward(std::span<const Shop::GameRewardEntry> award, bool isClaimed,
                                            const Shop::SpecialPackViewContentBuilder& builder) {
    m_award->Parent()->SetActive(!award.empty());
    m_claimed->SetActive(isClaimed);
    builder.Build(award, [this]() -> Shop::IShopItemView& {
        return Add<Shop::RewardTileView>(*m_award, "LiveOps/PuzzleEvent/Award");
    });
}

void PuzzleEventArtworkPopupView::UpdateCurrency(int32_t tokens) {
    m_tokens->SetText(std::to_string(tokens));
    m_artwork->SetTokens(tokens);
}

void PuzzleEventArtworkPopupView::Unlock(int32_t part) {
    m_tutorial->Get<Animator>()->SetTrigger("Done");
    // Null if the part that held the hand was already removed.
    if (auto* hand = m_hand.Get()) hand->Get<Animator>()->SetTrigger("Done");
    m_artwork->Unlock(part);
}

void PuzzleEventArtworkPopupView::ShowTutorialHand(int32_t part) {
    // The part is drawn in front of the tutorial's dark background, which blocks all other touches.
    m_artwork->Cover(part)->Owner().Add<Engine::Canvas>().order = m_tutorial->Get<Engine::Canvas>()->order + 1;
    m_tutorial->SetActive(true);
    m_hand->SetParent(m_artwork->Cover(part)->Owner());
    m_hand->Get<Engine::Area>()->offset = {40, -110};
}

Task<> PuzzleEventArtworkPopupView::CelebrateAsync(bool isLast) {
    constexpr double LastPart = 0.5;
    m_celebration->Play("win");
    co_await Seconds(LastPart);
    m_artwork->Join();
    co_await m_celebration->PlayToEnd(isLast ? "celebrate-last" : "celebrate");
}

void PuzzleEventArtworkPopupPresenter::Initialize() {
    KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::PuzzleEventArtworkPopupView));
    On(View().ClosePressed, [this] {
        TapFeedback();
        return LeaveAsync(false);
    });
    On(View().ToGalleryPressed, [this] {
        TapFeedback();
        return LeaveAsync(true);
    });
    On(View().InfoPressed, [this] {
        TapFeedback();
        return m_puzzle.ShowForceTutorialPopup();
    });
    On(View().PartPressed, [this](int32_t part) { Buy(part); });
    KeepWhileOpen(
        Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<PuzzleEventLayerEvent>([this](const auto& event) {
            if (event.eventType == PuzzleLayerEventType::UpdateCurrencyAmount)
                View().UpdateCurrency(m_puzzle.TokensAmount());
        }));

    const auto& builder = Get<Shop::SpecialPackViewContentBuilder>();
    const auto* artwork = m_puzzle.FindArtwork(Payload().puzzleId);
    const auto parts = artwork ? artwork->parts.value_or(ArtworkParts()) : ArtworkParts();
    View().ShowArtwork(artwork ? static_cast<int32_t>(artwork - m_puzzle.Artworks().data()) + 1 : 1, Payload().image, parts,
                       m_puzzle.IsRewardPerLevelAvailable() ? m_puzzle.RewardPerLevel() : 0);
    View().ShowAward(artwork ? m_puzzle.AwardOf(*artwork) : std::vector<Shop::GameRewardEntry>(),
                     artwork && artwork->isRewardClaimed, builder);
    View().GrandPrize().Show(m_puzzle.ArtworksComplete(), m_puzzle.Artworks().size(), m_puzzle.GrandAward(), builder);
    View().UpdateCurrency(m_puzzle.TokensAmount());
    RunWhileOpen([this]() -> Task<> {
        co_await CountDownAsync(Services(), m_puzzle, "Widget/Timer/Finished",
                                [this](const std::string& text) { View().UpdateTimer(text); });
        View().HideTokensPerWin();
    });

    const auto next = std::ranges::find_if(
        parts, [this](const auto& part) { return !part.isBought && part.currencyPrice <= m_puzzle.TokensAmount(); });
    if (!m_puzzle.IsBuyPuzzleTutorialShown() && next != parts.end()) {
        RunWhileOpen([this, part = static_cast<int32_t>(next - parts.begin())]() -> Task<> {
            co_await Get<Engine::Frame>().Seconds(0.5);
            if (!m_puzzle.IsBuyPuzzleTutorialShown()) View().ShowTutorialHand(part);
        });
    }
    Get<PuzzleEventAnalytics>().SendPopupShowEvent(PuzzleEventAnalyticsKeys::ArtworkPopup, Payload().placement);
}

void PuzzleEventArtworkPopupPresenter::TapFeedback() {
    m_audio.PlayClip(AudioClipType::ButtonClip);
    m_vibration.Play(VibrationType::RigidImpact);
}

void PuzzleEventArtworkPopupPresenter::Buy(int32_t part) {
    m_vibration.Play(VibrationType::RigidImpact);
    if (!m_puzzle.TryUnlockPuzzlePart(Payload().puzzleId, part)) {
        m_audio.PlayClip(AudioClipType::PuzzleEventFailTap);
        return View().Refuse(part);
    }
    View().Unlock(part);
    const auto& artwork = *m_puzzle.FindArtwork(Payload().puzzleId);
    m_audio.PlayClip(!artwork.isCompleted       ? AudioClipType::PuzzleEventPart
                     : m_puzzle.IsLast(artwork) ? AudioClipType::PuzzleEventLastWin
                                                : AudioClipType::PuzzleEventFullPic);
    if (artwork.isCompleted) Run(ClaimRewardAsync());
}

// The save already says that the award is due. If the game is closed before the award is given, the player gets it at
// the next start.
Task<> PuzzleEventArtworkPopupPresenter::ClaimRewardAsync() {
    View().BlockTouches();
    const auto suppression = Get<Services::TopBar::CoinsButtonStateService>().PushSuppression();
    const auto& artwork = *m_puzzle.FindArtwork(Payload().puzzleId);
    const auto award = m_puzzle.AwardOf(artwork);
    View().GrandPrize().SetProgress(m_puzzle.ArtworksComplete());
    auto celebrating = View().CelebrateAsync(m_puzzle.IsLast(artwork));
    co_await celebrating.Settled();
    {
        // When this block ends, the counters show the new coins and lives, even if the flight was cancelled.
        const Engine::DisposableAction credited([&services = Services()] {
            RewardFlights::CreditCoins(services);
            RewardFlights::CreditInfiniteLives(services);
        });
        TaskSource<bool> landed;
        TaskSource<> tapped;
        if (!award.empty()) {
            co_await Windows().ShowAsync(Resolve(GameWindowsNames::PuzzleEventRewardScreen),
                                         PurchaseSuccessRewardsPayload{.rewards = award,
                                                                       .awaiter = landed,
                                                                       .waitForTapBeforeFly = true,
                                                                       .appearStaggerSec = 0.06f,
                                                                       .flyStaggerSec = 0.1f,
                                                                       .tapAwaiter = tapped,
                                                                       .rewardVariantId = std::string(m_puzzle.Id())});
            co_await tapped.Wait();
        }
        m_puzzle.ClaimReward(Payload().puzzleId, PuzzleEventSystem::Coins::Fly);
        if (!award.empty()) co_await landed.Wait();
    }
    co_await LeaveAsync(true);
}

Task<> PuzzleEventArtworkPopupPresenter::LeaveAsync(bool toGallery) {
    constexpr double NextScreenOpenDelaySec = 0.3;
    if (std::exchange(m_isLeaving, true)) co_return;
    co_await CloseAsync();
    if (toGallery) co_await Get<Engine::Frame>().Seconds(NextScreenOpenDelaySec);
    Payload().toGallery.SetValue(toGallery);
}

}
