#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"

#include <algorithm>

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Interface/LiveOps/FeatureIds.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Session/MiniGames.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/FeatureAssets/FeatureAssetCatalog.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Utils/TimeText.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::LiveOps::PuzzleEvent {

using namespace Services::Windows;
using Services::Rewards::GameRewardEntry;
using Services::Rewards::IRewardService;
using Velmora::Assets::AssetsLoaderService;
using Velmora::Assets::FeatureVariantReference;

// Jigsaws exist only for these numbers of parts.
constexpr size_t PartCounts[] = {4, 6, 9};
constexpr int32_t DefaultPartPrice = 5;

PuzzleEventSystem::PuzzleEventSystem(Engine::Container& services)
    : WeeklyEvent(services, Services::LiveOps::FeatureIds::PuzzleEvent, "[PuzzleEvent]",
                  Configuration::FeatureFlags::FeatureFlagPuzzleEvent),
      m_changed(Changed.Subscribe([this] { PreparePictures(); })), m_retry(Services(), [this] { PreparePictures(); }),
      m_preparing(Services()) {}

// ---- Schedule

EventRun PuzzleEventSystem::Run() const {
    return {{Event().eventStarTimeTicks.Utc(), Event().eventEndTimeTicks.Utc(), Event().utcOffsetHours}, Event().isStarted};
}

std::optional<Period> PuzzleEventSystem::FindPeriod(UtcTime now, double utcOffsetHours) const {
    return Config().schedule.ToSchedule().FindPeriod(now, utcOffsetHours);
}

bool PuzzleEventSystem::MayBegin(Occasion) const {
    return LevelNumber() >= Config().minNotifyLevel && !Config().dynamicAssetConfig.empty();
}

// Adds parts until their number is one of PartCounts. Removes parts if there are more than in the largest jigsaw.
static void FitToJigsaw(std::vector<Saves::PuzzleEventArtworkPartData>& parts) {
    const auto* count = std::ranges::lower_bound(PartCounts, parts.size());
    parts.resize(count == std::end(PartCounts) ? count[-1] : *count, {.currencyPrice = DefaultPartPrice});
}

static Saves::PuzzleEventArtworkData CreateArtworkData(const Configuration::ArtworkConfig& config) {
    std::vector<Saves::PuzzleEventArtworkPartData> parts;
    for (const auto& part : config.parts) parts.push_back({.currencyPrice = part.price});
    FitToJigsaw(parts);
    return {.puzzleId = config.imageName, .parts = std::move(parts)};
}

void PuzzleEventSystem::Begin(const Period& period) {
    auto& event = Event();
    event.isStarted = true;
    event.isFinished = false;
    event.eventId = Velmora::Utils::WriteTime(period.LocalStart(), "%Y.%m.%d.%H.%M");
    event.eventStarTimeTicks = Engine::ToLocal(period.start);
    event.eventEndTimeTicks = Engine::ToLocal(period.end);
    event.utcOffsetHours = period.utcOffsetHours;
    event.currencyAmount = 0;
    const auto* variant =
        SelectDynamicAssetConfig(Config().dynamicAssetConfig, period.LocalStart(), event.lastDynamicAssetVariant);
    if (variant && !variant->variant.empty()) event.lastDynamicAssetVariant = variant->variant;
    event.puzzleArtworkDatas.emplace();
    for (const auto& artwork : Config().galleryConfig.artworkConfigs) {
        event.puzzleArtworkDatas->push_back(CreateArtworkData(artwork));
    }
    if (!Artworks().empty()) UnlockArtwork(0);
    m_isFreshlyCompleted = m_hasInvited = m_hasPictures = false;
    m_preparing.EndAll();
}

void PuzzleEventSystem::End() {
    ClaimPendingRewards();
    auto& event = Event();
    event.isFinished = true;
    event.isStarted = false;
    event.eventId.clear();
    event.currencyAmount = 0;
    event.isUnderLevelPopupShown = event.isGiftPopupShown = false;
    event.tutorialData = {};
    event.currentPhase = 1;
    event.currentStage = 0;
}

Task<> PuzzleEventSystem::InitializeAsync() {
    ClaimPendingRewards();
    if (auto& artworks = Event().puzzleArtworkDatas) {
        for (Artwork& artwork : *artworks) {
            artwork.shouldShowTransition = false;
            artwork.isCompleted |= artwork.isRewardClaimed;
            if (!artwork.parts) artwork.parts.emplace();
            if (!artwork.isCompleted) FitToJigsaw(*artwork.parts);
        }
    }
    co_await WeeklyEvent::InitializeAsync();
}

void PuzzleEventSystem::OnLevelWon() { m_isFreshlyCompleted = false; }

void PuzzleEventSystem::OnHome() {
    ClaimPendingRewards();
    PreparePictures();
}

// ---- Pictures

Task<> PuzzleEventSystem::EnableAsync() {
    PreparePictures();
    return WeeklyEvent::EnableAsync();
}

Task<> PuzzleEventSystem::DisableAsync() {
    m_preparing.EndAll();
    m_hasPictures = false;
    return WeeklyEvent::DisableAsync();
}

void PuzzleEventSystem::PreparePictures() {
    if (TakesPart() && !m_hasPictures && m_preparing.IsIdle()) m_preparing.Run(DownloadPicturesAsync());
}

const Configuration::PuzzleEventDynamicAssetConfig* PuzzleEventSystem::FindVariant() const {
    const auto& variants = Config().dynamicAssetConfig;
    if (variants.empty()) return nullptr;
    const std::string& chosen = Event().lastDynamicAssetVariant;
    const auto found = std::ranges::find(variants, chosen, &Configuration::PuzzleEventDynamicAssetConfig::variant);
    if (found != variants.end()) return &*found;
    m_logger.Warning(
        "{0}[Diag] TryGetActiveEventVariantConfig: active event variant='{1}' no longer present in DynamicAssetConfig, "
        "falling back to selection",
        m_logTag, chosen);
    return SelectDynamicAssetConfig(variants, Run().period.LocalStart(), chosen);
}

Task<> PuzzleEventSystem::DownloadPicturesAsync() {
    const auto* variant = FindVariant();
    if (!variant || variant->variant.empty() || variant->assetKey.empty()) co_return;
    m_variant = variant->variant;
    const std::string key = variant->assetKey;
    Get<Velmora::FeatureAssets::FeatureAssetCatalog>().TryRegister<PuzzleEventDynamicAsset>(m_variant, key);
    try {
        co_await Get<AssetsLoaderService>().DownloadAsync(FeatureVariantReference<PuzzleEventDynamicAsset>(m_variant));
    } catch (const std::exception& error) {
        m_logger.Error("{0}[Diag] TryDownloadAsset: FAILED for key='{1}', exception: {2}", m_logTag, key, error.what());
        co_return;
    }
    m_hasPictures = true;
    SendLayerEvent(PuzzleLayerEventType::SystemInitialized);
}

Task<const PuzzleEventGalleryStorage*> PuzzleEventSystem::LoadDynamicAsset(Velmora::Memory::MemoryContext memory) {
    if (m_variant.empty()) co_return nullptr;
    const auto loaded = co_await Get<AssetsLoaderService>().LoadAssetAsync<PuzzleEventDynamicAsset>(
        FeatureVariantReference<PuzzleEventDynamicAsset>(m_variant), std::move(memory));
    co_return loaded.IsSuccess() ? &loaded.asset->galleryStorage : nullptr;
}

// ---- Artworks

const std::vector<PuzzleEventSystem::Artwork>& PuzzleEventSystem::Artworks() const {
    static const std::vector<Artwork> None;
    const auto& artworks = Event().puzzleArtworkDatas;
    return artworks ? *artworks : None;
}

bool PuzzleEventSystem::IsEventCompleted() const {
    return TakesPart() && std::ranges::all_of(Artworks(), &Artwork::isCompleted);
}

const PuzzleEventSystem::Artwork* PuzzleEventSystem::CurrentArtwork() const {
    const auto found =
        std::ranges::find_if(Artworks(), [](const Artwork& artwork) { return artwork.isUnlocked && !artwork.isCompleted; });
    return found == Artworks().end() ? nullptr : &*found;
}

const PuzzleEventSystem::Artwork* PuzzleEventSystem::FindArtwork(std::string_view puzzleId) const {
    const auto found =
        std::ranges::find_if(Artworks(), [&](const Artwork& artwork) { return artwork.puzzleId == puzzleId; });
    return found == Artworks().end() ? nullptr : &*found;
}

PuzzleEventSystem::Artwork* PuzzleEventSystem::Find(std::string_view puzzleId) {
    return const_cast<Artwork*>(FindArtwork(puzzleId));
}

int32_t PuzzleEventSystem::ArtworksComplete() const {
    return static_cast<int32_t>(std::ranges::count_if(Artworks(), &Artwork::isCompleted));
}

const Configuration::ArtworkConfig* PuzzleEventSystem::FindConfig(const Artwork& artwork) const {
    const auto& configs = Config().galleryConfig.artworkConfigs;
    const auto found = std::ranges::find_if(configs, [&](const auto& config) {
        return Services::Texts::EqualIgnoringCase(config.imageName, artwork.puzzleId.value_or(""));
    });
    return found == configs.end() ? nullptr : &*found;
}

std::vector<GameRewardEntry> PuzzleEventSystem::AwardOf(const Artwork& artwork) const {
    const auto* config = FindConfig(artwork);
    std::vector<GameRewardEntry> rewards = config ? config->award.rewards : std::vector<GameRewardEntry>();
    std::erase_if(rewards, [](const GameRewardEntry& reward) { return reward.amount < 1; });
    return rewards;
}

std::vector<GameRewardEntry> PuzzleEventSystem::GrandAward() const {
    return Artworks().empty() ? std::vector<GameRewardEntry>() : AwardOf(Artworks().back());
}

bool PuzzleEventSystem::TryUnlockPuzzlePart(std::string_view puzzleId, int32_t index) {
    Artwork* artwork = Find(puzzleId);
    if (!Event().isStarted || !artwork || !artwork->parts || index < 0 || index >= std::ssize(*artwork->parts)) return false;
    auto& parts = *artwork->parts;
    auto& part = parts[static_cast<size_t>(index)];
    if (part.isBought || TokensAmount() < part.currencyPrice) return false;

    part.isBought = Event().tutorialData.isBuyPuzzleTutorialShown = true;
    Event().currentStage = static_cast<int32_t>(std::ranges::count_if(parts, &Saves::PuzzleEventArtworkPartData::isBought));
    ChangeCurrency(-part.currencyPrice, 0);
    if (Event().currentStage == std::ssize(parts)) {
        CompleteArtwork(*artwork);
        const auto next = static_cast<size_t>(artwork - Event().puzzleArtworkDatas->data()) + 1;
        if (next < Artworks().size()) {
            UnlockArtwork(next);
            (*Event().puzzleArtworkDatas)[next].shouldShowTransition = true;
            Get<PuzzleEventAnalytics>().SendPhaseStartEvent(Describe(), SecondsLeft());
        }
    }
    Save();
    return true;
}

void PuzzleEventSystem::CompleteArtwork(Artwork& artwork) {
    artwork.isCompleted = artwork.shouldShowTransition = artwork.markForClaimReward = true;
    m_isFreshlyCompleted = true;
    if (Now()) {
        const auto phase = std::chrono::duration_cast<std::chrono::seconds>(*Now() - Event().phaseStartTimeTicks.Utc());
        Get<PuzzleEventAnalytics>().SendPhaseFinishEvent(Describe(), SecondsLeft(), static_cast<int32_t>(phase.count()));
    }
    SendLayerEvent(PuzzleLayerEventType::ArtworkCompleted);
}

void PuzzleEventSystem::UnlockArtwork(size_t index) {
    (*Event().puzzleArtworkDatas)[index].isUnlocked = true;
    Event().phaseStartTimeTicks = Now().value_or(Get<Engine::Frame>().Clock().UtcNow());
    Event().currentPhase = static_cast<int32_t>(index) + 1;
    Event().currentStage = 0;
    SendLayerEvent(PuzzleLayerEventType::ArtworkUnlocked);
}

void PuzzleEventSystem::SetTransitionShownState(std::string_view puzzleId) {
    if (Artwork* artwork = Find(puzzleId)) artwork->shouldShowTransition = false;
}

void PuzzleEventSystem::ClaimReward(std::string_view puzzleId, Coins coins) {
    Artwork* artwork = Find(puzzleId);
    if (!artwork || !artwork->isCompleted || artwork->isRewardClaimed || !FindConfig(*artwork)) return;
    const auto phase = artwork - Artworks().data() + 1;
    const auto rewards = AwardOf(*artwork);
    if (!rewards.empty()) {
        Get<IRewardService>().Give(rewards, {.source = PuzzleEventAnalyticsKeys::ItemCollectedSource,
                                             .contentId = Event().eventId + "_" + std::to_string(phase) + "_" +
                                                          std::to_string(artwork->parts ? artwork->parts->size() : 0),
                                             .levelId = std::to_string(Data<Saves::UserProgressData>().lastOpenedLevelId),
                                             .deferCoins = coins == Coins::Fly});
    }
    artwork->markForClaimReward = false;
    artwork->isRewardClaimed = true;
    Save();
}

void PuzzleEventSystem::ClaimPendingRewards() {
    for (size_t i = 0; i < Artworks().size(); ++i) {
        const Artwork& artwork = Artworks()[i];
        if (!artwork.markForClaimReward || artwork.isRewardClaimed) continue;
        try {
            ClaimReward(artwork.puzzleId.value_or(""), Coins::AtOnce);
        } catch (const std::exception& error) {
            m_logger.Error("{0} the award of '{1}' could not be given yet: {2}", m_logTag, artwork.puzzleId.value_or(""),
                           error.what());
        }
    }
}

// ---- Tokens

bool PuzzleEventSystem::IsEnoughTokens() const {
    const Artwork* artwork = IsInitialized() ? CurrentArtwork() : nullptr;
    return artwork && artwork->parts && std::ranges::any_of(*artwork->parts, [this](const auto& part) {
               return !part.isBought && part.currencyPrice <= TokensAmount();
           });
}

bool PuzzleEventSystem::IsRewardPerLevelAvailable() const { return Event().isGiftPopupShown && IsWidgetActive(); }

void PuzzleEventSystem::ChangeCurrency(int32_t amount, int32_t levelOrderDelta) {
    if (!Event().isStarted) return;
    Event().currencyAmount += amount;
    Save();
    SendLayerEvent(PuzzleLayerEventType::UpdateCurrencyAmount);
    if (amount == 0) return;
    auto& analytics = Get<PuzzleEventAnalytics>();
    if (amount < 1) {
        analytics.SendTokenSpentEvent(amount, TokensAmount(), Describe());
    } else {
        analytics.SendTokensCollectedEvent(amount, TokensAmount(), Describe(), levelOrderDelta);
    }
}

PuzzleEventLiveOpsData PuzzleEventSystem::Describe() const {
    return {.liveOpsId = RunId(PuzzleEventAnalyticsKeys::CalendarRunLiveOpsId),
            .stageNum = Event().currentStage,
            .phaseNum = Event().currentPhase};
}

int32_t PuzzleEventSystem::SecondsLeft() const {
    return static_cast<int32_t>(std::chrono::duration_cast<std::chrono::seconds>(TimeLeft()).count());
}

void PuzzleEventSystem::SendLayerEvent(PuzzleLayerEventType event) const {
    Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::LayerCommunication::PuzzleEventLayerEvent{event});
}

// ---- Gift and announcements

int32_t PuzzleEventSystem::WelcomeGiftCurrencyAmount() const {
    if (Artworks().empty()) return 0;
    const auto& parts = Artworks().front().parts;
    return parts && !parts->empty() ? parts->front().currencyPrice : 0;
}

bool PuzzleEventSystem::IsGiftPopupAvailable() const {
    return IsInitialized() && IsRunning() && IsUnlockedByLevel() && !Event().isGiftPopupShown;
}

void PuzzleEventSystem::ClaimWelcomeGift() {
    if (!IsGiftPopupAvailable()) return;
    ChangeCurrency(WelcomeGiftCurrencyAmount(), 1);
    Event().isGiftPopupShown = true;
    Event().phaseStartTimeTicks = *Now();
    Get<PuzzleEventAnalytics>().SendPhaseStartEvent(Describe(), SecondsLeft());
    Save();
}

bool PuzzleEventSystem::IsUnderLevelPopupAvailable() const {
    return IsInitialized() && IsRunning() && LevelNumber() >= Config().minNotifyLevel && !IsUnlockedByLevel() &&
           !Event().isUnderLevelPopupShown;
}

bool PuzzleEventSystem::TakeWidgetUnlock() {
    if (!IsUnlockedByLevel() || std::exchange(Event().isWidgetUnlockShown, true)) return false;
    Save();
    return true;
}

// ---- Screens

// The gift is only the first part of a picture. The others need won levels.
bool PuzzleEventSystem::IsInvitationDue() const { return IsGiftPopupAvailable() && !m_hasInvited && HasLevelsToWin(); }

Task<bool> PuzzleEventSystem::NeedShowMainFlowAsync() { co_return IsUnderLevelPopupAvailable() || IsInvitationDue(); }

Task<> PuzzleEventSystem::ShowMainFlowAsync() {
    auto& windows = Get<Velmora::Windows::StateWindows>();
    if (IsUnderLevelPopupAvailable()) {
        const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(
            GameWindowsNames::PuzzleEventWelcomeUnderLevelPopupView);
        Engine::TaskSource<> done;
        co_await windows.ShowAsync(id, PuzzleEventWelcomePopupPayload{done});
        if (windows.IsRecorded(id)) {
            co_await done.Wait();
            Event().isUnderLevelPopupShown = true;
            Save();
        }
    }
    // The mini-game begins with the gift popup.
    if (!IsInvitationDue()) co_return;
    m_hasInvited = true;
    m_gameLeft = {};
    ShowGame();
    co_await m_gameLeft.Wait();
}

void PuzzleEventSystem::ShowGame() { Get<Session::MiniGameService>().LaunchMiniGame(std::string(Id())); }

Task<> PuzzleEventSystem::ShowForceTutorialPopup() {
    Engine::TaskSource<> done;
    co_await Get<Velmora::Windows::StateWindows>().ShowAsync(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::PuzzleEventTutorialPopupView),
        PuzzleEventWelcomePopupPayload{done});
    co_await done.Wait();
    Event().tutorialData.isForceTutorialShown = true;
    Save();
}

}
