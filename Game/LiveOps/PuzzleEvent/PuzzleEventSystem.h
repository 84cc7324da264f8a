#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/Events/DownloadRetry.h"
#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventAnalytics.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventPictures.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Foundation/Saves/Records/PuzzleEvent.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/LiveOps/IPuzzleEventFeatureService.h"
#include "Modules/Memory/MemoryContext.h"

namespace Game::LiveOps::PuzzleEvent {

using Services::LayerCommunication::PuzzleLayerEventType;

// A weekly event in which won levels give puzzle tokens. With the tokens, the player buys the parts of a picture. A
// complete picture gives an award and unlocks the next picture.
class PuzzleEventSystem : public WeeklyEvent, public Services::LiveOps::IPuzzleEventFeatureService {
public:
    using Artwork = Saves::PuzzleEventArtworkData;

    explicit PuzzleEventSystem(Engine::Container& services);

    // ---- State of the event

    bool IsInitialized() const { return m_hasPictures && TakesPart(); }
    bool IsUnlockedByLevel() const { return LevelNumber() >= MinLevel(); }
    int32_t MinLevel() const { return Config().minLevel; }
    bool IsWidgetActive() const { return IsInitialized() && IsRunning() && !IsEventCompleted(); }
    bool IsEventCompleted() const;
    // True after the player has completed the event, until the next won level or restart of the game. The event's
    // button stays visible for this time.
    bool IsFreshlyCompleted() const { return m_isFreshlyCompleted && IsEventCompleted(); }

    // In the order in which they are unlocked.
    const std::vector<Artwork>& Artworks() const;
    // The picture that the player is completing, or null.
    const Artwork* CurrentArtwork() const;
    const Artwork* FindArtwork(std::string_view puzzleId) const;
    bool IsLast(const Artwork& artwork) const { return &artwork == &Artworks().back(); }
    int32_t ArtworksComplete() const;
    std::vector<Services::Rewards::GameRewardEntry> AwardOf(const Artwork& artwork) const;
    std::vector<Services::Rewards::GameRewardEntry> GrandAward() const;

    // ---- Tokens

    int32_t TokensAmount() const { return Event().currencyAmount; }
    // Whether the player can buy a part of the current picture.
    bool IsEnoughTokens() const;
    bool IsRewardPerLevelAvailable() const override;
    int32_t RewardPerLevel() const override { return Config().tokensGainPerWin; }
    // Does nothing if no run is active.
    void ChangeCurrency(int32_t amount, int32_t levelOrderDelta) override;
    // Buys a part.
    bool TryUnlockPuzzlePart(std::string_view puzzleId, int32_t part);
    enum class Coins : uint8_t { AtOnce, Fly };
    // With Coins::Fly, the coin counter is updated when the coins have landed. Awards that the player does not claim
    // are given automatically, at the latest at the next start of the game.
    void ClaimReward(std::string_view puzzleId, Coins coins);

    // ---- Gift and announcements

    int32_t WelcomeGiftCurrencyAmount() const;
    bool IsGiftPopupAvailable() const;
    void ClaimWelcomeGift();
    // Whether to announce the event to a player who has not reached the required level yet.
    bool IsUnderLevelPopupAvailable() const;
    bool IsBuyPuzzleTutorialShown() const { return Event().tutorialData.isBuyPuzzleTutorialShown; }
    // Call it when the animation of a completed or unlocked picture begins, so that the animation is not repeated
    // later.
    void SetTransitionShownState(std::string_view puzzleId);
    // Returns true only once: at the first call after the player has reached the required level.
    bool TakeWidgetUnlock();

    // ---- Screens

    Task<bool> NeedShowMainFlowAsync() override;
    Task<> ShowMainFlowAsync() override;
    void ShowGame();
    Task<> ShowForceTutorialPopup();
    // The pictures of this run. They stay loaded as long as `memory` exists. Null if they cannot be loaded.
    Task<const PuzzleEventGalleryStorage*> LoadDynamicAsset(Velmora::Memory::MemoryContext memory);
    void OnGameLeft() { m_gameLeft.SetValue(); }

    Task<> InitializeAsync() override;
    Task<> EnableAsync() override;
    Task<> DisableAsync() override;

private:
    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const override;
    bool MayBegin(Occasion occasion) const override;
    void Begin(const Period& period) override;
    void End() override;
    void OnLevelWon() override;
    void OnHome() override;

    bool IsInvitationDue() const;

    void PreparePictures();
    Task<> DownloadPicturesAsync();
    const Configuration::PuzzleEventDynamicAssetConfig* FindVariant() const;

    Artwork* Find(std::string_view puzzleId);
    const Configuration::ArtworkConfig* FindConfig(const Artwork& artwork) const;
    void CompleteArtwork(Artwork& artwork);
    void UnlockArtwork(size_t index);
    void ClaimPendingRewards();

    PuzzleEventLiveOpsData Describe() const;
    int32_t SecondsLeft() const;
    void SendLayerEvent(PuzzleLayerEventType event) const;

    const Configuration::PuzzleEventRemoteConfig& Config() const { return Get<Configuration::PuzzleEventRemoteConfig>(); }
    Saves::PuzzleEventData& Event() const { return Data<Saves::PuzzleEventData>(); }

    bool m_hasPictures = false;
    std::string m_variant;
    bool m_isFreshlyCompleted = false;
    bool m_hasInvited = false;  // the gift popup has opened automatically since the start of the game or the event
    Engine::TaskSource<> m_gameLeft;
    Engine::Subscription m_changed;
    DownloadRetry m_retry;
    Engine::ServiceTasks m_preparing;
};

}
