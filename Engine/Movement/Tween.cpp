/*
 * Implements the handles of tweens, the wait for a tween's end, and the building of a sequence's
 * timeline. Calls look the node up through `TweenNode::Of` and do nothing if it returns null, so a
 * handle may outlive its animation. Options such as the ease only set fields, which the node reads
 * while it plays. A waiting task is resumed either by its node or by the cancellation callback,
 * whichever comes first.
 */
#include "Engine/Movement/Tween.h"

#include "Engine/Movement/TweenPlayer.h"

#include <algorithm>
#include <cassert>
#include <limits>
#include <utility>

namespace Engine::Movement {

bool Tween::IsAlive() const { return TweenNode::Of(*this) != nullptr; }

bool Tween::IsPlaying() const {
    const TweenNode* node = TweenNode::Of(*this);
    return node && node->isPlaying;
}

bool Tween::IsComplete() const {
    const TweenNode* node = TweenNode::Of(*this);
    return node && node->isComplete;
}

float Tween::Length() const {
    const TweenNode* node = TweenNode::Of(*this);
    if (!node) return 0;
    // A total of 3 seconds at speed 2 takes 1.5 seconds.
    return node->IsEndless() ? std::numeric_limits<float>::infinity() : static_cast<float>(node->Total() / node->speed);
}

void Tween::Kill() {
    if (TweenNode* node = TweenNode::Of(*this)) node->Finish(Ending::Killed);
}

void Tween::Complete() {
    if (TweenNode* node = TweenNode::Of(*this)) node->Complete();
}

void Tween::Pause() {
    if (TweenNode* node = TweenNode::Of(*this)) node->isPlaying = false;
}

void Tween::Play() {
    TweenNode* node = TweenNode::Of(*this);
    // A completed reusable tween has nothing left to play; `Restart` clears `isComplete` first.
    if (node && !node->isComplete) node->isPlaying = true;
}

void Tween::Restart() {
    if (TweenNode* node = TweenNode::Of(*this)) node->Restart();
}

Tween Tween::Eased(Easing easing) {
    if (TweenNode* node = TweenNode::Of(*this)) {
        assert(!node->isSequence && "a sequence has no ease; set it on the tweens in the sequence");
        node->easing = std::move(easing);
    }
    return *this;
}

Tween Tween::Delayed(float seconds) {
    // `delay` is kept for `Restart`, which copies it to `delayLeft` again.
    if (TweenNode* node = TweenNode::Of(*this)) node->delay = node->delayLeft = std::max(0.0f, seconds);
    return *this;
}

Tween Tween::Looped(int rounds, Loop loop) {
    if (TweenNode* node = TweenNode::Of(*this)) {
        // `Forever` is negative, so it must be checked before the lower limit, which would turn it
        // into 1.
        node->rounds = rounds == Forever ? Forever : std::max(1, rounds);
        node->loop = loop;
    }
    return *this;
}

Tween Tween::AtSpeed(float factor) {
    if (TweenNode* node = TweenNode::Of(*this)) node->speed = std::max(0.0f, factor);
    return *this;
}

Tween Tween::Unscaled() {
    if (TweenNode* node = TweenNode::Of(*this)) node->isUnscaled = true;
    return *this;
}

Tween Tween::Reusable() {
    if (TweenNode* node = TweenNode::Of(*this)) node->isReusable = true;
    return *this;
}

Tween Tween::StartAt(const Numbers& value) {
    if (TweenNode* node = TweenNode::Of(*this)) {
        node->motion.from = value;
        // Keeps `ReadStartValue` from replacing this value with the current one when the tween
        // begins.
        node->isStartGiven = true;
        node->Put(value);
    }
    return *this;
}

Tween Tween::Relative() {
    if (TweenNode* node = TweenNode::Of(*this)) node->isRelative = true;
    return *this;
}

Tween Tween::Shortest() {
    if (TweenNode* node = TweenNode::Of(*this)) node->isShortest = true;
    return *this;
}

Tween Tween::Only(Axes axes) {
    if (TweenNode* node = TweenNode::Of(*this)) node->axes = axes;
    return *this;
}

Tween Tween::WhileActive() {
    if (TweenNode* node = TweenNode::Of(*this)) WhileActive(*node->life);
    return *this;
}

Tween Tween::WhileActive(Lifetime& lifetime) {
    TweenNode* node = TweenNode::Of(*this);
    if (!node) return *this;
    if (lifetime.HasEnded()) {
        node->Finish(Ending::TargetDestroyed);
    } else {
        // `Begin` checks `activity` too, so a tween whose object is inactive when the delay is
        // over ends before it writes a value.
        node->activity = &lifetime;
        node->activityTie.TieTo(lifetime, Lifetime::Until::Inactive);
    }
    return *this;
}

Tween Tween::Named(Name name) {
    if (TweenNode* node = TweenNode::Of(*this)) node->name = name;
    return *this;
}

// `happenings` is a set of bits. The callback runs once for an event that shares at least one bit
// with it.
Tween Tween::On(std::uint8_t happenings, std::function<void()> callback) {
    TweenNode* node = TweenNode::Of(*this);
    if (node && callback) node->listeners.push_back({happenings, std::move(callback)});
    return *this;
}

Tween Tween::OnStart(std::function<void()> callback) { return On(Started, std::move(callback)); }
Tween Tween::OnUpdate(std::function<void()> callback) { return On(Updated, std::move(callback)); }
Tween Tween::OnRound(std::function<void()> callback) { return On(RoundDone, std::move(callback)); }
Tween Tween::OnComplete(std::function<void()> callback) { return On(Completed, std::move(callback)); }
Tween Tween::OnKill(std::function<void()> callback) { return On(Stopped, std::move(callback)); }

Tween Tween::OnEnd(std::function<void(Ending)> callback) {
    if (!callback) return *this;
    // The callback is stored in the same node that it points to. It reads `ending` only when it
    // runs, because `Notify` sets that just before it calls the listeners.
    return On(Over, [node = m_node, callback = std::move(callback)] { callback(node->ending); });
}

TweenWait::~TweenWait() {
    // If `isWaiting` is still set, the task is being destroyed while it waits. The place must
    // leave the list before the tween is killed or completed, or the tween's end would resume a
    // task that is being destroyed.
    if (!std::exchange(m_place.isWaiting, false)) return;
    m_place.Leave();
    ApplyIfCancelled();
}

// A cancelled token also skips the wait, so that `await_resume` can apply the choice and throw.
bool TweenWait::await_ready() const { return m_token.IsCancelled() || !m_tween.IsAlive() || m_tween.IsComplete(); }

void TweenWait::await_suspend(std::coroutine_handle<> waiter) {
    m_place.waiter = waiter;
    m_place.isWaiting = true;
    // `await_ready` has just found the tween alive, so the node isn't null.
    TweenNode::Of(m_tween)->waits.Join(m_place);
    // Kill and Complete end the tween, which resumes the waiting task. With Continue, the tween goes on, so the task is
    // resumed here.
    m_left = m_token.OnCancel([this] {
        if (m_ifCancelled != IfCancelled::Continue) return ApplyIfCancelled();
        // Without this, the end of the tween would resume the task a second time.
        m_place.Leave();
        m_place.isWaiting = false;
        m_place.waiter.resume();
    });
}

Ending TweenWait::await_resume() {
    m_left.Release();
    if (!m_token.IsCancelled()) return m_place.ending;
    // Needed if the token was cancelled before the wait began, because `await_suspend` and its
    // callback were then skipped.
    ApplyIfCancelled();
    throw Cancelled{};
}

void TweenWait::ApplyIfCancelled() {
    // Kill and Complete may destroy this object, so nothing of it may be used after them.
    switch (m_ifCancelled) {
        case IfCancelled::Kill:
            return m_tween.Kill();
        case IfCancelled::Complete:
            return m_tween.Complete();
        case IfCancelled::Continue:
            return;
    }
}

Sequence Sequence::Append(Tween tween) {
    const TweenNode* node = TweenNode::Of(*this);
    return Put(tween, node ? node->length : 0);
}

Sequence Sequence::Join(Tween tween) {
    const TweenNode* node = TweenNode::Of(*this);
    // `lastAdded` is the requested time without the delay of the last tween, so that delay doesn't
    // shift the joined one.
    return Put(tween, node ? node->lastAdded : 0);
}

Sequence Sequence::Insert(float seconds, Tween tween) { return Put(tween, seconds); }

Sequence Sequence::Put(Tween tween, double at) {
    TweenNode* node = TweenNode::Of(*this);
    TweenNode* child = TweenNode::Of(tween);
    if (node && child) {
        node->AddChild(*child, at);
    } else {
        tween.Kill();  // the sequence has already ended
    }
    return *this;
}

Sequence Sequence::Wait(float seconds) {
    if (TweenNode* node = TweenNode::Of(*this)) {
        // A tween joined after this starts together with the pause, not after it.
        node->lastAdded = node->length;
        node->length = ToMoment(node->length + std::max(0.0f, seconds));
    }
    return *this;
}

Sequence Sequence::Call(std::function<void()> callback) {
    const TweenNode* node = TweenNode::Of(*this);
    return Put(std::move(callback), node ? node->length : 0);
}

Sequence Sequence::CallAt(float seconds, std::function<void()> callback) { return Put(std::move(callback), seconds); }

Sequence Sequence::Put(std::function<void()> callback, double at) {
    if (TweenNode* node = TweenNode::Of(*this); node && callback) {
        node->lastAdded = ToMoment(at);
        // The mark refers to the callback by index, so it must take the size before the callback
        // is added.
        node->Add({TweenState::Mark::Kind::Call, node->lastAdded, node->calls.size()});
        node->calls.push_back(std::move(callback));
    }
    return *this;
}

}
