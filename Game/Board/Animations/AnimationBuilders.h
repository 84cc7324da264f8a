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

// Writes down what is to be seen, one thing after another:
//
//     scope.Chain(ToAnimKey(card)).AppendDelay(0.2f).AppendCallback(ring).After(scope.Chain("MagnetFly"));
namespace Game::Board {

// Where in a chain the systems of the board put what they show: lower ones come first, whoever was faster.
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

// A chain to which jobs can be added. Each call gives the job it has added, and with it the chain again.
class ChainBuilder {
public:
    ChainBuilder(Core::AnimationWorld& world, Engine::Frame& frame, AnimationOrder order, Core::ChainHandle chain)
        : m_world(&world), m_frame(&frame), m_order(order), m_chain(chain) {}

    // Nothing to be seen, but something that others can wait for.
    JobBuilder AppendEmpty() const;
    // Called also when the chain is cut short; a skippable one is not.
    JobBuilder AppendCallback(std::function<void()> callback) const;
    JobBuilder AppendSkippableCallback(std::function<void()> callback) const;
    // Seconds of game time.
    JobBuilder AppendDelay(float seconds) const;
    // A movement that stands still until its turn comes.
    JobBuilder AppendSequence(Engine::Tween tween) const;
    // A movement that is under way already.
    JobBuilder AppendRunning(Engine::Tween tween) const;
    JobBuilder AppendWaitUntil(std::function<bool()> condition, std::function<void()> onComplete = {}) const;
    // Steps that are made as they are needed, until there is none.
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

    // The job waits for another one, or until nothing is left in a chain.
    JobBuilder After(const JobBuilder& job) const;
    JobBuilder After(const ChainBuilder& chain) const;

private:
    Core::JobHandle m_job;
};

// What one system of the board shows, in its own order.
class AnimationScope {
public:
    AnimationScope(Core::AnimationWorld& world, Engine::Frame& frame, AnimationOrder order)
        : m_world(world), m_frame(frame), m_order(order) {}

    // The same in another order.
    AnimationScope In(AnimationOrder order) const { return {m_world, m_frame, order}; }

    ChainBuilder NewChain() const { return {m_world, m_frame, m_order, m_world.CreateChain()}; }
    // That of a card or container, or of anything that has a name.
    ChainBuilder Chain(Core::AnimationKey key) const { return {m_world, m_frame, m_order, m_world.GetOrCreateChain(key)}; }
    ChainBuilder Chain(std::string_view name) const { return {m_world, m_frame, m_order, m_world.GetOrCreateChain(name)}; }

private:
    Core::AnimationWorld& m_world;
    Engine::Frame& m_frame;
    AnimationOrder m_order;
};

}
