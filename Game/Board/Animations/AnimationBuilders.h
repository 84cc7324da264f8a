#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "Engine/Movement/Tweens.h"
#include "Game/Core/Animations/AnimationWorld.h"
#include "Game/Core/Entities/CardEntity.h"

namespace Engine {
class Frame;
}

// Builds animations as chains of jobs that run one after another:
//
//     scope.Chain(ToAnimKey(card)).AppendDelay(0.2f).AppendCallback(ring).After(scope.Chain("MagnetFly"));
namespace Game::Board {

// Order of jobs within a chain. Jobs with lower values play first, no matter which system added its job first. A job that
// is already playing is not interrupted.
enum class AnimationOrder : uint8_t {
    DealingCards,
    MoveCardGroupToHome,
    FeedbackHook,
    BaseGameplay,
    StarterBooster,
    CascadeCrowns,
    GoldenCard,
    HammerFly,
    AdHook,
    WasteBounce,
};

enum class AnimationEntityType : uint16_t { Card, Container };

constexpr Core::AnimationKey ToAnimKey(Core::CardHandle card) {
    return {card.index, static_cast<uint16_t>(AnimationEntityType::Card)};
}
constexpr Core::AnimationKey ToAnimKey(Core::ContainerHandle container) {
    return {container.index, static_cast<uint16_t>(AnimationEntityType::Container)};
}

class JobBuilder;

class ChainBuilder {
public:
    ChainBuilder(Core::AnimationWorld& world, Engine::Frame& frame, AnimationOrder order, Core::ChainHandle chain)
        : m_world(&world), m_frame(&frame), m_order(order), m_chain(chain) {}

    // A job without an animation, for other jobs to wait for.
    JobBuilder AppendEmpty() const;
    // The callback also runs if the chain is completed early. A skippable callback does not.
    JobBuilder AppendCallback(std::function<void()> callback) const;
    JobBuilder AppendSkippableCallback(std::function<void()> callback) const;
    JobBuilder AppendDelay(float seconds) const;
    // Pauses the tween until its turn in the chain.
    JobBuilder AppendSequence(Engine::Tween tween) const;
    // Waits for a tween that is already playing.
    JobBuilder AppendRunning(Engine::Tween tween) const;
    JobBuilder AppendWaitUntil(std::function<bool()> condition, std::function<void()> onComplete = {}) const;
    // Plays the animations that `nextStep` returns, one after another, until it returns null.
    JobBuilder AppendEnumerator(std::function<std::unique_ptr<Core::IAnimation>()> nextStep) const;
    JobBuilder Append(std::unique_ptr<Core::IAnimation> animation) const;

protected:
    friend JobBuilder;
    Core::AnimationWorld* m_world;
    Engine::Frame* m_frame;
    AnimationOrder m_order;
    Core::ChainHandle m_chain;
};

class JobBuilder : public ChainBuilder {
public:
    JobBuilder(const ChainBuilder& chain, Core::JobHandle job) : ChainBuilder(chain), m_job(job) {}

    JobBuilder After(const JobBuilder& job) const;
    // Delays this job until `chain` has no jobs left.
    JobBuilder After(const ChainBuilder& chain) const;

private:
    Core::JobHandle m_job;
};

// Jobs that are added through the scope have its order.
class AnimationScope {
public:
    AnimationScope(Core::AnimationWorld& world, Engine::Frame& frame, AnimationOrder order)
        : m_world(world), m_frame(frame), m_order(order) {}

    AnimationScope In(AnimationOrder order) const { return {m_world, m_frame, order}; }

    ChainBuilder NewChain() const { return {m_world, m_frame, m_order, m_world.CreateChain()}; }
    ChainBuilder Chain(Core::AnimationKey key) const { return {m_world, m_frame, m_order, m_world.GetOrCreateChain(key)}; }
    ChainBuilder Chain(std::string_view name) const { return {m_world, m_frame, m_order, m_world.GetOrCreateChain(name)}; }
    bool HasJobs(std::string_view chain) const { return m_world.HasJobs(chain); }

private:
    Core::AnimationWorld& m_world;
    Engine::Frame& m_frame;
    AnimationOrder m_order;
};

}
