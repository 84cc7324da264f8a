#pragma once

#include <functional>
#include <optional>
#include <random>

#include "Engine/Interface/Area.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/ViewPool.h"
#include "Engine/Tasks/Task.h"

// Animations of rewards that scatter as small tokens and then fly to a counter. Positions are in world coordinates.
namespace Game::Services::Ui {

// All times are in seconds.
struct ScatterFlyTiming {
    float scatterDuration = 0;
    float flyDelay = 0;  // between the scatter and the flight
    float flyDuration = 0;
    bool useUnscaledTime = false;
};

struct ScatterFlyMotion {
    ScatterFlyTiming timing;
    Engine::Movement::Ease ease = Engine::Movement::Ease::InSine;
    Engine::Movement::Curve curve;  // replaces `ease` if it has keys
    bool useArcPath = false;        // bends the path: its middle is offset by (arcWidth, arcHeight)
    float arcWidth = 0;
    float arcHeight = 0;
    float finalScale = 0;
    float scaleDownDelay = 0;     // measured from the start of the flight
    float scaleDownDuration = 0;  // 0: the token keeps its size

    ScatterFlyMotion WithEase(Engine::Movement::Ease other) const {
        ScatterFlyMotion motion = *this;
        motion.ease = other;
        return motion;
    }
};

// One token. When its flight has ended or was cancelled, `release` is called. If `release` is empty, the token is
// destroyed.
struct ScatterFlyToTargetInstanceDto {
    Engine::Handle<Engine::Object> token;
    std::function<void()> release;
};

class ScatterFlyTokenAnimator {
public:
    ScatterFlyTokenAnimator(Engine::Tweens& tweens, Engine::Frame& frame) : m_tweens(tweens), m_frame(frame) {}

    Engine::Task<> ScatterAndFlyAsync(ScatterFlyToTargetInstanceDto instance, Engine::Vector2 scatterOffset,
                                      Engine::Vector2 targetWorldPosition, ScatterFlyMotion motion,
                                      std::function<void()> onArrive, Engine::CancellationToken token = {});

private:
    Engine::Task<> ShrinkAsync(Engine::Handle<Engine::Object> token, ScatterFlyMotion motion);
    Engine::Tween Fly(Engine::Object& token, Engine::Vector2 target, const ScatterFlyMotion& motion);

    Engine::Tweens& m_tweens;
    Engine::Frame& m_frame;
};

struct ScatterFlyBatchRequest {
    int32_t count = 0;
    Engine::Vector2 startWorldPosition;
    Engine::Vector2 targetWorldPosition;
    float scatterRadius = 0;
    ScatterFlyMotion motion;
    float spawnDelay = 0;  // seconds
    std::function<ScatterFlyToTargetInstanceDto(int32_t tokenIndex)> acquire;
    std::function<void(int32_t tokenIndex)> onSpawned;
    std::function<void(int32_t tokenIndex)> onArrived;
};

class ScatterFlyBatch {
public:
    ScatterFlyBatch(Engine::Tweens& tweens, Engine::Frame& frame) : m_animator(tweens, frame), m_frame(frame) {}

    Engine::Task<> RunAsync(ScatterFlyBatchRequest request, Engine::CancellationToken token = {});

private:
    ScatterFlyTokenAnimator m_animator;
    Engine::Frame& m_frame;
    std::minstd_rand m_random{std::random_device{}()};
};

struct ScatterFlyToTargetAnimationConfig {
    int32_t minTokens = 10;
    int32_t maxTokens = 20;
    float minTokenScale = 0.9f;
    float maxTokenScale = 1.25f;
    float scatterRadius = 300;  // in units of the tokens' parent object
    float scatterDuration = 0.4f;
    float spawnDelay = 0.01f;
    float flyDelay = 0.2f;
    float flyDuration = 0.55f;
    bool useUnscaledTime = true;
    int32_t easeAlternationModulo = 2;  // every n-th token starts slowly, all others slow down at the end
    RECORD(ScatterFlyToTargetAnimationConfig);
};

struct ScatterFlyToTargetAnimationDto {
    Engine::Vector2 startWorldPosition;
    Engine::Vector2 targetWorldPosition;
    int32_t exactTokensCount = 0;
    std::function<ScatterFlyToTargetInstanceDto()> getAnimatingInstance;
    std::function<void(int32_t currentTokenIndex, int32_t totalTokensCount)> onTokenArrived;
    ScatterFlyToTargetAnimationConfig config;
    std::function<void()> onStarted;
    std::function<void(int32_t currentTokenIndex, int32_t totalTokensCount)> onTokenSpawned;
};

enum class TokensCount : uint8_t { Random, Exact };

class ScatterFlyToTargetAnimation {
public:
    // The tokens scatter only inside the window.
    ScatterFlyToTargetAnimation(Engine::Tweens& tweens, Engine::Frame& frame, std::function<Engine::Vector2()> windowSize)
        : m_animator(tweens, frame), m_frame(frame), m_windowSize(std::move(windowSize)) {}

    Engine::Task<> Play(ScatterFlyToTargetAnimationDto animation, TokensCount tokens, Engine::CancellationToken token = {});

private:
    Engine::Vector2 Clamped(const Engine::Object& token, Engine::Vector2 position) const;

    ScatterFlyTokenAnimator m_animator;
    Engine::Frame& m_frame;
    std::function<Engine::Vector2()> m_windowSize;
    std::minstd_rand m_random{std::random_device{}()};
};

class ScatterTokenPool {
public:
    ScatterTokenPool(Engine::Templates& templates, std::string address, Engine::Object& parent, size_t maxSize)
        : m_views(templates, std::move(address)), m_parent(parent), m_maxSize(maxSize) {}

    ScatterFlyToTargetInstanceDto Acquire();
    void Release(Engine::Area& token);
    // Destroys all unused tokens.
    void Dispose();

private:
    Engine::ViewPool<Engine::Area> m_views;
    Engine::Handle<Engine::Object> m_parent;
    size_t m_maxSize;
    std::vector<Engine::Handle<Engine::Area>> m_idle;
};

}
