#pragma once

#include "Engine/Interface/Interface.h"
#include "Engine/Interface/Label.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Interface/TopBar/HoodCounterView.h"
#include "Game/Services/Interface/Ui/Flights/ScatterFly.h"
#include "Game/Services/Interface/Ui/Layouts/GridGroups.h"

namespace Game::Winning {

class WinScreenRewardView : public Engine::AreaPart {
public:
    Engine::Reference<Engine::Label> rewardText;
    Engine::Reference<Engine::Animator> bounce;
    RECORD(WinScreenRewardView);

    void SetRewardValue(int32_t value);
    void RewardTextBounce() { bounce->Play("bounce"); }
    Engine::Task<> TryPlayRewardAnimation(int32_t startValue, int32_t endValue);
};

// Arranges the tiles of the rewards in one or two rows.
class GeneralWinScreenRewardsContainer : public Engine::AreaPart {
public:
    explicit GeneralWinScreenRewardsContainer(const Engine::Interface& interface) : m_interface(interface) {}

    Engine::Reference<Services::Ui::WinScreenCenteredRowGridLayoutGroup> gridLayout;
    std::vector<Engine::Reference<Engine::Object>> rewards;
    int32_t rewardsPerSingleRow = 3;
    int32_t rewardsPerDoubleRow = 2;
    float smallRewardSpacing = -295;
    float bigRewardSpacing = -60;
    float bigSize = 1;
    float smallSize = 0.7f;
    // From this aspect ratio on, all tiles are in one row.
    float wideScreenAspectRatioThreshold = 1.3f;
    float wideRewardSpacing = 30;
    float wideRewardSize = 1.15f;
    RECORD(GeneralWinScreenRewardsContainer);

    void SetUpView(int32_t count);

private:
    const Engine::Interface& m_interface;
};

// Lets coins burst out of a win screen and fly to a counter or to the piggy bank. The keys of a win streak fly in the
// same way. Lengths are in units of the interface, times in seconds.
class ShopWinScreenCoinsAnimator : public Engine::AreaPart {
public:
    ShopWinScreenCoinsAnimator(Engine::Tweens& tweens, Engine::Templates& templates)
        : m_tweens(tweens), m_templates(templates) {}

    Engine::Reference<Engine::Object> startPosition;
    Engine::Reference<Engine::Object> coinsParent;
    std::string coinTemplate;
    std::string coinAddEffect;                           // template of the effect for a landing coin
    Engine::Reference<Engine::Object> coinAmountEffect;  // visible while coins fly
    float coinAddEffectLifetime = 1;
    float scatterRadius = 300;
    float scatterDuration = 1;
    float minCoinScale = 1;
    float maxCoinScale = 1.25f;
    // The number of coins is random: at least the minimum, and less than the maximum.
    int32_t minCoinRandomRange = 10;
    int32_t maxCoinRandomRange = 20;
    float spawnDelay = 0.01f;
    float flyDuration = 0.8f;
    float flyDelay = 5;
    float finalCoinScale = 0.5f;
    float scaleDownDelay = 0;
    float scaleDownDuration = 0;
    float arcWidth = 0;
    float arcHeight = 0;
    Engine::Curve flyCurve;
    RECORD(ShopWinScreenCoinsAnimator);

    // Lets coins fly to the coins counter, and calls `onCoinFlyFinished` for each coin that lands. Does nothing if
    // `counter` is another counter or null.
    Engine::Task<> SpawnAndMoveResources(Services::TopBar::HoodCounterView* counter,
                                         std::function<void()> onCoinFlyFinished);
    // Lets the coins fly to any world position. Calls `onCoinAppeared` for each coin that appears.
    Engine::Task<> FlyAsync(Engine::Vector2 target, std::function<void()> onCoinFlyFinished,
                            std::function<void()> onCoinAppeared = {});

protected:
    void OnDisable() override { m_run.reset(); }

private:
    Engine::Task<> RunAsync(Engine::Vector2 target, std::function<void()> onCoinFlyFinished,
                            std::function<void()> onCoinAppeared);
    Engine::Task<> ShowLanding(Engine::Vector2 place);

    Engine::Tweens& m_tweens;
    Engine::Templates& m_templates;
    std::optional<Services::Ui::ScatterTokenPool> m_coinPool;
    std::optional<Services::Ui::ScatterFlyBatch> m_batch;
    std::optional<Engine::TaskScope> m_run;
    int32_t m_count = 0;  // number of coins in the current flight
};

}
