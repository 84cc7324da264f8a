#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Math/Vector3.h"
#include "Engine/Objects/Handle.h"
#include "Engine/Tasks/Cancellation.h"
#include "Game/Core/Levels/Level.h"
#include "Game/Services/Content/Localization/ILocalizationFontDownloadProgress.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetPopupService.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"
#include "Modules/Windows/Answer.h"

// Parameters of windows, and their results. Set only the members that you need, because all have useful defaults:
//
//     TaskSource<> closed;
//     co_await Windows().ShowAsync(id, PiggyBankInfoPopupPayload{.awaiter = closed, .placement = "main"});
//     co_await closed.Wait();
//
// `placement` tells analytics where the window was opened.
namespace Game::Services::Windows {

using Rewards::GameRewardEntry;
using Velmora::Windows::Answer;

// Payloads whose `awaiter` has no value: it only reports that the window is done.
template <class T>
concept AwaitablePayload = requires(T payload) { payload.awaiter.SetValue(); };

struct ContactUsPayload {
    std::string placement;
    Answer<> awaiter;
};

struct BubbleBannerPayload {
    std::string description;
    bool shouldShowCheckmark = false;
    std::function<void()> onBubbleClosed;
    float showDuration = 0;  // in seconds; 0 or less: the default of the banner
};

struct NoMovesPayload {};

struct PiggyBankInfoPopupPayload {
    Answer<> awaiter;
    std::string placement;
};

struct RateUsPayload {
    Answer<> awaiter;
};

struct WinStreakAreYouSurePayload {
    WinStreakAreYouSureCallingSource callingSource = WinStreakAreYouSureCallingSource::PauseMenu;
    int32_t cardsLeft = 0;
};

struct WinStreakAreYouSureNoMovesPayload : WinStreakAreYouSurePayload {
    using Base = WinStreakAreYouSurePayload;
};

struct WeekendRaceJoinPayload {
    std::string placement;
    Answer<bool> completionSource;  // whether the player has joined
};

struct WeekendRaceTablePayload {
    std::string placement;
    Answer<> completionSource;
};

struct WeekendRaceTutorialPayload {
    Answer<> completionSource;
};

struct WinStreakInfoPopupPayload {
    Answer<> awaiter;
    WinStreakInfoPopupSource source = WinStreakInfoPopupSource::Main;
};

struct WinStreakMainScreenPayload {
    Answer<> awaiter;
    Answer<WinStreakMainScreenResult> resultAwaiter;  // already has its value when `awaiter` is completed
};

struct BirthdayOfferPopupPayload {
    Answer<> awaiter;
    std::string placement;
    std::string editionId;
    std::string headerTemplate;
    std::string illustrationTemplate;
    std::shared_ptr<void> templates;  // keeps the templates loaded
};

struct ChangeLocaleConfirmPopupPayload {
    Answer<bool> completionSource;
};

struct CloudSaveOverwriteConfirmPopupPayload {
    Answer<bool> confirmed;
};

struct CompensationPopupPayload {
    int32_t coinsAmount = 100;
    Answer<bool> completionSource;
};

// `awaiter` is completed when the rewards have flown to their counters, or when the window closes.
struct DailyRewardsGiftPopupPayload {
    Answer<> awaiter;
    std::vector<GameRewardEntry> rewards;
    std::function<void()> onGiftAnimationEnded;
};

struct DailyRewardsPopupPayload {
    Answer<> awaiter;
};

struct DecoyOfferPopupPayload {
    Answer<> awaiter;
    float timerSecondsLeft = 0;
    std::string placement;
    std::string eventId;
};

struct DiggingScreenPayload {
    Answer<> awaiter;
    std::string placement;
};

struct DiggingTokenOfferPayload {
    Answer<bool> completionSource;  // whether the player has bought the tokens
    std::string placement;
    int32_t tokenAmount = 40;
};

struct EndlessTreasureGiftPopupPayload {
    int32_t giftIndex = 0;
    std::vector<GameRewardEntry> rewards;
    std::string placement;
    std::function<void(int32_t)> onGiftAnimationEnded;
    std::function<void(int32_t)> onClaimStarted;
    std::function<void(int32_t)> onResolved;
};

struct EndlessTreasurePopupPayload {
    Answer<> awaiter;
    std::string placement;
};

struct LavaQuestRewardScreenPayload {
    Answer<> closeCompletionSource;
};

struct LavaQuestStartPopupPayload {
    Answer<> awaiter;
    std::string placement;
    bool closeButtonVisible = true;
    int32_t maxSteps = 7;
    float eventEndSecondsLeft = 0;
};

struct LavaQuestWindowPayload {
    std::string invokeSource;
    Answer<> closeCompletionSource;
    float eventEndSecondsLeft = 0;
    bool shouldAnimateCompetitors = false;
    int32_t fromActiveParticipants = 0;
    int32_t toActiveParticipants = 0;
    bool participantsCountChanged = false;
    Answer<> animationCompletionSource;
    bool playerFail = false;
    bool shouldAnimateStageChange = false;
    bool shouldTrackEventTimer = false;
    int32_t fromStep = 0;
    int32_t toStep = 0;
    int32_t totalParticipants = 0;
    // The caller completes `stageChangeRequestSource` to let the window count up to the new step, and
    // `timeExpiredRequestSource` when the event's time is up.
    std::optional<Engine::TaskSource<>> stageChangeRequestSource;
    Answer<> stageChangeCompletionSource;
    std::optional<Engine::TaskSource<>> timeExpiredRequestSource;
};

struct LevelFailedPopupPayload {
    bool isPaidRestoreStock = false;
};

struct LevelRestartConfirmationPayload {
    LevelRestartConfirmationStartState startState = LevelRestartConfirmationStartState::WinStreak;
};

struct LoseScreenPayload {
    int32_t cardsLeft = 0;
};

struct NeedMoreLivesPopupPayload {
    bool allowMultiplePurchase = false;
    bool transferOnMainMenuAfterCloseClicked = false;
    bool calledInGame = false;
    // Set by a caller that needs a life to start a level. The popup then shows "Play" as soon as the player has a life.
    // The answer is true if the player presses it.
    Answer<bool> wantsToPlay;
};

using InternetReachability::NoInternetPopupPayload;

struct PaymentChoicePopupPayload {
    Answer<PaymentChoiceResult> awaiter;
    std::string productId;
    std::string offerId;
    std::string placement;
};

struct PiggyBankPopupPayload {
    Answer<> awaiter;
    int32_t offerType = 0;
    float timerSecondsLeft = 0;
    std::string placement;
    bool needShowProgress = false;
};

struct PurchaseSuccessRewardsPayload {
    std::vector<GameRewardEntry> rewards;
    std::string title;
    Answer<bool> awaiter;
    bool waitForTapBeforeFly = false;
    float appearStaggerSec = 0;
    float flyStaggerSec = 0;
    Answer<> tapAwaiter;
    std::string rewardVariantId;
};

struct PuzzleEventWelcomePopupPayload {
    Answer<> showCompletionSource;
};

struct ShopWindowPayload {
    std::string placement;
    LayerCommunication::InvokeSource invokeSource = LayerCommunication::InvokeSource::None;
    bool isSection = false;  // the shop is a page of the menu, not a window above it
};

struct SocialLoginRestartPopupPayload {
    Answer<> countdownFinished;
    std::string placement;
};

struct StarterBoosterSelectionPopupFailLevelPayload {
    bool isPaidRestoreStock = false;
};

struct StarterBoosterSelectionPopupPayload {
    StarterBoosterSelectionPopupSource source = StarterBoosterSelectionPopupSource::MainMenu;
    Core::Levels::LevelDifficulty difficulty = Core::Levels::LevelDifficulty::Standard;
    std::string interstitialPlacement;
};

struct StarterOfferPopupPayload {
    Answer<> awaiter;
    int32_t offerType = 0;
    float timerSecondsLeft = 0;
    std::string placement;
};

struct StartupLoadingScreenPayload {
    float durationSeconds = 2;
    const Localization::ILocalizationFontDownloadProgress* remoteFontProgress = nullptr;
};

struct TransitionPayload {
    TransitionType type = TransitionType::Logo;
};

struct UpdatePopupPayload {
    bool isForceUpdate = false;
    std::string placement;
    Answer<bool> awaiter;
};

struct WildJokerSelectionPopupPayload {
    TriggerSource source = TriggerSource::Gameplay;
};

struct LoaderWithSpinnerPayload {
    // If the function is null, only the spinner is shown.
    std::function<std::string()> progressTextProvider;

    std::string ProgressStatusText() const { return progressTextProvider ? progressTextProvider() : std::string(); }
    bool ProgressDisplayEnabled() const { return progressTextProvider != nullptr; }
};

struct CascadeEventPopupPayload {
    LiveOps::CascadeEventType cascadeEventType = LiveOps::CascadeEventType::CategoryChallenge;
    float timerInitValue = 0;
    int32_t stageCurrentProgress = 0;
    int32_t stageNeededProgress = 0;
    int32_t tokenPerMoveValue = 0;
    int32_t tokenMultiplierValue = 0;
    CascadeEventRewardData mainPrizeData;
    CascadeEventRewardData stagePrizeData;
    Answer<CascadePopupUserDecision> awaiter;
};

struct AreYouSureGeneralPayload {
    std::vector<AreYouSureProgressLossData> progressLooseList;
    AreYouSureCallingSource callingSource = AreYouSureCallingSource::PauseMenu;
    int32_t cardsLeft = 0;
};

}
