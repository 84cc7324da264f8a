#include "Game/Board/Animations/AnimationBuilders.h"

#include "Engine/Frame/Frame.h"

namespace Game::Board {

using Core::IAnimation;
using Core::UpdateResult;

namespace {

class AnimationOf : public IAnimation {
public:
    explicit AnimationOf(std::function<UpdateResult(bool)> update) : m_update(std::move(update)) {}
    UpdateResult Update(bool enforceComplete) override { return m_update(enforceComplete); }

private:
    std::function<UpdateResult(bool)> m_update;
};

std::unique_ptr<IAnimation> Make(std::function<UpdateResult(bool)> update) {
    return std::make_unique<AnimationOf>(std::move(update));
}

constexpr UpdateResult CompletedIf(bool isCompleted) {
    return isCompleted ? UpdateResult::Completed : UpdateResult::Running;
}

UpdateResult UpdateTween(Engine::Tween tween, bool enforceComplete) {
    if (enforceComplete) tween.Complete();
    return CompletedIf(enforceComplete || !tween.IsAlive() || tween.IsComplete());
}

}

JobBuilder ChainBuilder::Append(std::unique_ptr<IAnimation> animation) const {
    return {*this, m_world->AddJobToChain(m_chain, static_cast<uint8_t>(m_order), std::move(animation))};
}

JobBuilder ChainBuilder::AppendEmpty() const { return Append(nullptr); }

JobBuilder ChainBuilder::AppendCallback(std::function<void()> callback) const {
    return Append(Make([callback = std::move(callback)](bool) {
        callback();
        return UpdateResult::Completed;
    }));
}

JobBuilder ChainBuilder::AppendSkippableCallback(std::function<void()> callback) const {
    return Append(Make([callback = std::move(callback)](bool enforceComplete) {
        if (!enforceComplete) callback();
        return UpdateResult::Completed;
    }));
}

JobBuilder ChainBuilder::AppendDelay(float seconds) const {
    return Append(Make([frame = m_frame, seconds, until = -1.0](bool enforceComplete) mutable {
        if (until < 0) until = frame->Time() + seconds;
        return CompletedIf(enforceComplete || frame->Time() >= until);
    }));
}

JobBuilder ChainBuilder::AppendSequence(Engine::Tween tween) const {
    tween.Pause();
    return Append(Make([tween, isStarted = false](bool enforceComplete) mutable {
        if (!std::exchange(isStarted, true)) tween.Play();
        return UpdateTween(tween, enforceComplete);
    }));
}

JobBuilder ChainBuilder::AppendRunning(Engine::Tween tween) const {
    return Append(Make([tween](bool enforceComplete) { return UpdateTween(tween, enforceComplete); }));
}

JobBuilder ChainBuilder::AppendWaitUntil(std::function<bool()> condition, std::function<void()> onComplete) const {
    return Append(Make([condition = std::move(condition), onComplete = std::move(onComplete)](bool enforceComplete) {
        if (!condition() && !enforceComplete) return UpdateResult::Running;
        if (onComplete) onComplete();
        return UpdateResult::Completed;
    }));
}

JobBuilder ChainBuilder::AppendEnumerator(std::function<std::unique_ptr<IAnimation>()> nextStep) const {
    return Append(Make([nextStep = std::move(nextStep), step = std::shared_ptr<IAnimation>()](bool enforceComplete) mutable {
        while (true) {
            if (step && step->Update(enforceComplete) == UpdateResult::Running) return UpdateResult::Running;
            step = nextStep();
            if (!step) return UpdateResult::Completed;
        }
    }));
}

JobBuilder JobBuilder::After(const JobBuilder& job) const {
    m_world->AddDependency(m_job, job.m_job);
    return *this;
}

JobBuilder JobBuilder::After(const ChainBuilder& chain) const {
    m_world->AddDependency(m_job, chain.m_chain);
    return *this;
}

}
