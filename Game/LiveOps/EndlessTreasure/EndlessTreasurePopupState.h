#pragma once

#include <span>
#include <string>
#include <vector>

#include "Engine/Frame/Clock.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

// The data that the popup shows. The "resource" is the gems, which fill the bar.
namespace Game::LiveOps::EndlessTreasure {

enum class EndlessTreasureStepKind : uint8_t { Free, Rewarded, Paid };
enum class EndlessTreasureScreenType : uint8_t { Compact, Extended };

// `index` does not count steps without rewards.
struct EndlessTreasureStepViewData {
    int32_t index = 0;
    EndlessTreasureStepKind kind = EndlessTreasureStepKind::Free;
    std::string productId;
    int32_t resourceAmount = 0;
    bool isCurrent = false;
    std::vector<Services::Rewards::GameRewardEntry> rewards;
};

struct EndlessTreasurePopupState {
    EndlessTreasureScreenType screenType = EndlessTreasureScreenType::Compact;
    Engine::UtcTime eventStartUtc;
    int32_t currentStepIndex = 0;
    int32_t visibleStepCount = 0;
    bool resourceEnabled = false;      // there is a bar with a gift that can still be reached
    bool resourceModeEnabled = false;  // the event has a bar
    int32_t resourceProgress = 0;
    int32_t currentResourceTarget = 0;
    int32_t currentResourceRewardIndex = 0;
    bool hasPendingResourceReward = false;
    bool isCompleted = false;
    Engine::Ticks timeLeft{};
    std::vector<Services::Rewards::GameRewardEntry> currentResourceRewards;
    std::vector<EndlessTreasureStepViewData> allSteps;

    // The filled part of the bar, from 0 to 1.
    float Fill() const;
    // The current step and the following ones, up to `visibleStepCount`.
    std::span<const EndlessTreasureStepViewData> VisibleSteps() const;
};

}
