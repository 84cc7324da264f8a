#pragma once

#include "Engine/Composition/ServiceTasks.h"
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

// Won levels bring pieces, and pieces uncover pictures part by part. Who has all of a picture gets its award and the next
// picture; the award of the last one is the grand prize. The event begins with a gift: the pieces for the first part.
class PuzzleEventSystem : public WeeklyEvent, public Services::LiveOps::IPuzzleEventFeatureService {
public:
    using Artwork = Saves::PuzzleEventArtworkData;

    explicit PuzzleEventSystem(Engine::Container& services);

    // ---- How far the player is

    // The pictures of this run are on the device. Before that nothing is seen of it.
    bool IsInitialized() const { return m_hasPictures && TakesPart(); }
    // Those who will play it soon see it behind a lock.
    bool IsUnlockedByLevel() const { return LevelNumber() >= MinLevel(); }
    int32_t MinLevel() const { return Config().minLevel; }
    // There is something left to do, and time for it.
    bool IsWidgetActive() const { return IsInitialized() && IsRunning() && !IsEventCompleted(); }
    bool IsEventCompleted() const;
    // It was completed since the last level.
    bool IsFreshlyCompleted() const { return m_isFreshlyCompleted && IsEventCompleted(); }

    // In the order in which they are unlocked.
    const std::vector<Artwork>& Artworks() const;
    // The one that the player is at, or null.
    const Artwork* CurrentArtwork() const;
    const Artwork* FindArtwork(std::string_view puzzleId) const;
    bool IsLast(const Artwork& artwork) const { return &artwork == &Artworks().back(); }
    int32_t ArtworksComplete() const;
    // What the player gets for all of it.
    std::vector<Services::Rewards::GameRewardEntry> AwardOf(const Artwork& artwork) const;
    std::vector<Services::Rewards::GameRewardEntry> GrandAward() const;

    // ---- Pieces

    int32_t TokensAmount() const { return Event().currencyAmount; }
    // For the next part of the current picture.
    bool IsEnoughTokens() const;
    bool IsRewardPerLevelAvailable() const override;
    int32_t RewardPerLevel() const override { return Config().tokensGainPerWin; }
    // Those of a run that is over are worth nothing.
    void ChangeCurrency(int32_t amount, int32_t levelOrderDelta) override;
    // Buys a part. False if that can't be, and nothing has changed.
    bool TryUnlockPuzzlePart(std::string_view puzzleId, int32_t part);
    // Gives the award of a picture that is whole, once. Coins may still have to fly. What nobody claims comes by itself, at the
    // next start at the latest.
    enum class Coins : uint8_t { AtOnce, Fly };
    void ClaimReward(std::string_view puzzleId, Coins coins);

    // ---- What the player is shown once

    int32_t WelcomeGiftCurrencyAmount() const;
    bool IsGiftPopupAvailable() const;
    void ClaimWelcomeGift();
    bool IsUnderLevelPopupAvailable() const;
    bool IsBuyPuzzleTutorialShown() const { return Event().tutorialData.isBuyPuzzleTutorialShown; }
    // That a picture was completed or unlocked has been seen.
    void SetTransitionShownState(std::string_view puzzleId);
    // True once, when the button loses its lock.
    bool TakeWidgetUnlock();

    // ---- Its screens

    // What comes by itself when the player comes home: an announcement, or the gift.
    Task<bool> NeedShowMainFlowAsync() override;
    Task<> ShowMainFlowAsync() override;
    void ShowGame();
    // Explains the event.
    Task<> ShowForceTutorialPopup();
    // The pictures of this run, for as long as `memory` lasts. Null if they can't be had.
    Task<const PuzzleEventGalleryStorage*> LoadDynamicAsset(Velmora::Memory::MemoryContext memory);
    // The player has left the game of the event.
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
    void Tell(PuzzleLayerEventType event) const;

    const Configuration::PuzzleEventRemoteConfig& Config() const { return Get<Configuration::PuzzleEventRemoteConfig>(); }
    Saves::PuzzleEventData& Event() const { return Data<Saves::PuzzleEventData>(); }

    bool m_hasPictures = false;
    std::string m_variant;  // whose pictures these are
    bool m_isFreshlyCompleted = false;
    bool m_hasInvited = false;  // to the gift, since the game or the event has begun
    Engine::TaskSource<> m_gameLeft;
    Engine::Subscription m_changed;
    Engine::ServiceTasks m_preparing;
};

}
