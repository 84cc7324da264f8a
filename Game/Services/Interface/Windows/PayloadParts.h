#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "Engine/Math/Vector3.h"
#include "Engine/Objects/Handle.h"
#include "Game/Services/Content/Levels/TriggerSource.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Interface/LiveOps/CascadeEventType.h"

namespace Engine {
class SortingGroup;
}
namespace Game::Services::Configuration {
struct DecoyOfferConfig_TagEntry;
}

namespace Game::Services::Windows {

using Levels::TriggerSource;

enum class LevelRestartConfirmationStartState : int32_t { WinStreak, LifeLost };
enum class WinStreakInfoPopupSource : int32_t { Main, WinScreen };
enum class WinStreakMainScreenResult : int32_t { Close, Play };
enum class PaymentChoiceResult : int32_t { Cancelled, BuyOnWeb, BuyInApp };
enum class StarterBoosterSelectionPopupSource : int32_t { MainMenu, WinScreen, WinStreak, Fail };
enum class AreYouSureCallingSource : int32_t { PauseMenu, OutOfMoves, NoMoves };
enum class WinStreakAreYouSureCallingSource : int32_t { PauseMenu, OutOfMoves, NoMoves };
enum class AreYouSureProgressDataType : int32_t { WinStreakEvent, CascadeEvents, LavaQuestEvent };
enum class CascadePopupUserDecision : int32_t { Close, PlayLevel };
enum class DeleteState : int32_t { Idle, GracePeriod, Deleted };
enum class MiniGameWindowResult : int32_t { None, Exit };
enum class WinScreenRewardType : int32_t { Coins, WinStreakToken, CascadeEventsToken, PiggyBank };

struct CascadeEventRewardData {
    Rewards::RewardType rewardType{};
    std::string rewardSprite;
    std::string flyingRewardSprite;
    int32_t rewardAmount = 0;
    bool isLastReward = false;
};

struct CascadeBarStageData {
    int32_t previousProgress = 0;
    int32_t currentProgress = 0;
    int32_t maxProgress = 0;
    CascadeEventRewardData stageReward;
};

// `stagesData` has the progress that the bar still has to animate, followed by the current stage.
struct CascadeEventsBarPayload {
    bool isActive = false;
    bool isVisible = false;
    bool isEventCompleted = false;
    bool willCompleteAfterAnimation = false;
    bool isEntryFlowFinished = false;
    int32_t minLevelValue = 0;  // first level in which the event is available
    std::deque<CascadeBarStageData> stagesData;
};

struct AreYouSureProgressLossData {
    AreYouSureProgressDataType progressType = AreYouSureProgressDataType::WinStreakEvent;
    std::string progressDescription;
    std::string chest;  // sprite of the next chest of the win streak
};

struct InGameStreakEventData {
    bool isEnabled = false;
    int32_t rewardCount = 0;
    int32_t slots = 0;
    int32_t steps = 0;
};

// One of the packs of the decoy offer, which are shown side by side.
struct DecoyColumnDisplayModel {
    std::vector<Rewards::GameRewardEntry> rewards;
    std::string productId;
    float scale = 1;
    const Configuration::DecoyOfferConfig_TagEntry* tag = nullptr;
};

namespace WindowsConstants {

namespace UiAnimationsPlacements {
inline constexpr std::string_view MainWindow = "main_window_ui_animations_placement";
}

namespace UiTokens {
inline constexpr std::string_view HoodCoinsCounter = "hood_coins_counter_ui_token";
inline constexpr std::string_view HoodStarsCounter = "hood_stars_counter_ui_token";
inline constexpr std::string_view NavigationBar_ShopButton = "navigation_bar_shop_button_ui_token";
inline constexpr std::string_view NavigationBar_HomeButton = "navigation_bar_home_button_ui_token";
inline constexpr std::string_view NavigationBar_ProgressMapButton = "navigation_bar_progress_map_button_ui_token";
}

}

}
