#pragma once

#include <optional>

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Objects/ViewPool.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Game/TopBar/HoodCoinsCounter.h"
#include "Game/Winning/MovesToCoins/MovesToCoinsPlan.h"

namespace Game::Winning {

// The moves that are left count down, and for each of them coins fly to the counter above. It is part of the screen around a
// level, `Winning/MovesToCoins`, and unseen until then. Lengths are those of the interface.
class MovesToCoinsAnimationView : public Engine::AreaPart, public Services::Windows::IMovesToCoinsAnimationView {
public:
    MovesToCoinsAnimationView(Engine::Tweens& tweens, Engine::Templates& templates)
        : m_tweens(tweens), m_coins(templates, "Winning/FlyingCoin"), m_texts(templates, "Winning/FlyingWorth"),
          m_effects(templates, "Winning/CoinLands") {}

    Engine::Reference<Engine::Object> stage;  // everything that is seen
    Engine::Reference<Engine::Animator> intro;
    Engine::Reference<Engine::Button> skip;
    Engine::Reference<Engine::Label> movesLeftText;
    Engine::Reference<Engine::Object> start;
    Engine::Reference<Engine::Object> coinsParent;

    float archHeight = 1;
    float startCoinScale = 0.3f;
    float endCoinScale = 0.8f;
    float coinFlyTime = 0.5f;  // seconds
    float textFlyTime = 1;
    float costTextDistance = 5;
    float textEndHeight = 2;
    float coinAddEffectLifetime = 1;
    // How much longer coins fly than they should: when there are few, and from the first to the last of many.
    float smallCoinsCountSpeedMultiplier = 1;
    Engine::Curve speedCurve;
    float maxSpawnCoinDelay = 0.2f;
    int32_t maxSpawnedCoins = 0;
    Engine::Movement::Ease ease = Engine::Movement::Ease::Linear;  // with which the worth of a coin rises
    RECORD(MovesToCoinsAnimationView);

    Engine::Task<> StartCoinsForMovesAnimation(Services::Windows::CoinsForMoves coins,
                                               Engine::CancellationToken token) override;
    void StopAnimation() override;

    float GetSpeedMultiplier(int32_t index, int32_t count) const;

protected:
    void OnAwake() override;
    void OnDestroy() override { m_run.reset(); }

private:
    Engine::Task<> FlyAllAsync(Services::Windows::CoinsForMoves coins, Engine::CancellationToken token);
    Engine::Task<> FlyCoinAsync(Engine::Vector2 target, MovesToCoinsStep step, std::function<void()> onLanded,
                                Engine::CancellationToken token);
    Engine::Task<> FlyCostTextAsync(int32_t value, float seconds);
    Engine::Task<> PlayAddEffectAsync(Engine::Vector2 place);
    // Until the result goes it is `view`'s, and then the pool's.
    Engine::DisposableAction Lend(Engine::ViewPool<Engine::Area>& pool, Engine::Area& view);

    Engine::Tweens& m_tweens;
    Engine::ViewPool<Engine::Area> m_coins;
    Engine::ViewPool<Engine::Area> m_texts;
    Engine::ViewPool<Engine::Area> m_effects;
    Engine::Handle<TopBar::HoodCoinsCounterView> m_counter;
    std::optional<Engine::TaskScope> m_run;  // ends with this
    Engine::Subscription m_skipped;
};

}
