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

// The animation after a win: the number of remaining moves counts down while coins for them fly to the counter at the
// top. Its template is `Winning/MovesToCoins`. Lengths are in units of the interface.
class MovesToCoinsAnimationView : public Engine::AreaPart, public Services::Windows::IMovesToCoinsAnimationView {
public:
    MovesToCoinsAnimationView(Engine::Tweens& tweens, Engine::Templates& templates)
        : m_tweens(tweens), m_coins(templates, "Winning/FlyingCoin"), m_texts(templates, "Winning/FlyingWorth"),
          m_effects(templates, "Winning/CoinLands") {}

    Engine::Reference<Engine::Object> stage;  // parent of everything that is visible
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
    // `coinFlyTime` and `textFlyTime` are multiplied by a factor. With up to 3 coins, the factor is
    // `smallCoinsCountSpeedMultiplier`. With more coins, `speedCurve` gives the factor of each coin, from the first to
    // the last.
    float smallCoinsCountSpeedMultiplier = 1;
    Engine::Curve speedCurve;
    float maxSpawnCoinDelay = 0.2f;
    int32_t maxSpawnedCoins = 0;                                   // 0: one coin for each move
    Engine::Movement::Ease ease = Engine::Movement::Ease::Linear;  // for the rising text with the value of a coin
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
    // Returns `view` to the pool when the result is destroyed.
    Engine::DisposableAction Lend(Engine::ViewPool<Engine::Area>& pool, Engine::Area& view);

    Engine::Tweens& m_tweens;
    Engine::ViewPool<Engine::Area> m_coins;
    Engine::ViewPool<Engine::Area> m_texts;
    Engine::ViewPool<Engine::Area> m_effects;
    Engine::Handle<Game::TopBar::HoodCoinsCounterView> m_counter;
    std::optional<Engine::TaskScope> m_run;
    Engine::Subscription m_skipped;
};

}
