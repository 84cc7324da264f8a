#pragma once

#include <functional>

#include "Engine/Interface/Image.h"
#include "Engine/Interface/Label.h"
#include "Engine/Movement/Ease.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Interface/Ui/Flights/ScatterFly.h"

// Animation settings for the bar of a cascade event on the main screen. Crowns fly to the bar, and the bar fills. When
// it is full, the prize flies out of it, and the next prize appears. All times are in seconds.
namespace Game::Services::Ui {

struct CascadeEventMenuBarAnimationSettings {
    Engine::Reference<Engine::Area> barRect;  // the width of this area shows the progress
    Engine::Reference<Engine::Label> progressText;
    Engine::Reference<Engine::Object> barFillFx;
    float barFillDuration = 0.5f;
    float barResetFillDuration = 0.2f;
    Engine::Movement::Ease barFillEase = Engine::Movement::Ease::InOutSine;
    float maxProgressBarWidth = 0;
    RECORD(CascadeEventMenuBarAnimationSettings);
};

// Settings for flying crowns or for a flying prize.
struct CascadeEventMenuRewardsAnimationSettings {
    Engine::Reference<Engine::Area> startPosition;
    Engine::Reference<Engine::Area> targetPosition;
    std::string rewardTemplate;  // name of a template with a DynamicRewardView
    Engine::Reference<Engine::Object> parent;
    float scatterRadius = 300;
    float scatterDuration = 1;
    float minRewardScale = 1;
    float maxRewardScale = 1.25f;
    // The number of crowns is random, from the minimum to one less than the maximum. Prizes do not use these values.
    int32_t minRewardRandomRange = 10;
    int32_t maxRewardRandomRange = 20;
    float spawnDelay = 0.01f;
    float flyDuration = 0.8f;
    float flyDelay = 5;
    Engine::Reference<Engine::Object> targetRewardGetFX;
    RECORD(CascadeEventMenuRewardsAnimationSettings);

    void RewriteStartPosition(Engine::Area& position) { startPosition = &position; }
    void RewriteTargetPosition(Engine::Area& position) { targetPosition = &position; }
    ScatterFlyTiming Timing() const { return {scatterDuration, flyDelay, flyDuration}; }
};

// One step of the fill animation: the width of the bar, and the progress in numbers.
struct CascadeEventBarFillAnimationPayload {
    float startBarValue = 0;
    float endBarValue = 0;
    int32_t startProgressValue = 0;
    int32_t endProgressValue = 0;
    int32_t maxProgressValue = 0;
    bool isBarReset = false;
};

struct CascadeEventRewardFlyAnimationPayload {
    std::function<void()> onFirstRewardReachedTarget;
    std::function<void()> onRewardAnimationFinished;
};

enum class CascadeEventBarAnimationTrigger : int32_t { Unlock, Show, Hide, Completed, WaitNextEvent };

// Lets an animation clip decide when the next reward appears. No clip uses it yet.
class CascadeEventBarRewardChangeAnimationTrigger : public Engine::AreaPart {
public:
    RECORD(CascadeEventBarRewardChangeAnimationTrigger);
    std::function<void()> AnimationRewardChangeTrigger = [] {};
    void TriggerRewardChangeFromAnimator() { AnimationRewardChangeTrigger(); }
};

class DynamicRewardView : public Engine::AreaPart {
public:
    bool shouldChangeRewardImage = false;
    Engine::Reference<Engine::Image> rewardImage;
    RECORD(DynamicRewardView);

    void SetRewardImage(std::string_view sprite) {
        if (shouldChangeRewardImage) rewardImage->SetSprite(sprite);
    }
};

}
