#include "Engine/Movement/TweenPlayer.h"

#include "Engine/Frame/Frame.h"

#include <utility>

namespace Engine::Movement {

TweenPlayer::TweenPlayer(Frame& frame)
    : errors(frame.Errors()),
      update(frame.OnPhase(FramePhase::Update, [this, &frame] { Move(frame.Delta(), frame.Delta(TimeKind::Unscaled)); })) {}

TweenNode* TweenPlayer::Make(Lifetime& life) {
    if (isClosed || life.HasEnded()) return nullptr;
    if (free.empty()) free.push_back(&nodes.emplace_back(*this));
    TweenNode* node = free.back();
    free.pop_back();
    node->createdInPass = pass;
    node->life = &life;
    node->lifeTie.TieTo(life, Lifetime::Until::Ended);
    node->InsertBefore(tweens);
    return node;
}

void TweenPlayer::Move(double delta, double unscaledDelta) {
    const Work work(*this);
    const std::uint32_t now = ++pass;
    for (Link* link = tweens.Next(); link != &tweens; link = link->Next()) {
        auto& node = static_cast<TweenNode&>(*link);
        if (!node.isPlaying || node.hasEnded || node.createdInPass >= now) continue;
        try {
            node.Step(node.isUnscaled ? unscaledDelta : delta);
        } catch (...) {
            errors.Report(std::current_exception());
            errors.Guard([&] { node.Finish(Ending::Killed); });
        }
    }
}

void TweenPlayer::Close() {
    const Work work(*this);
    isClosed = true;
    ForEach([](TweenNode& node) { node.Finish(Ending::Killed); });
    update.End();
}

void TweenPlayer::FreeEnded() {
    // Further tweens can end during this loop, because destroying `old` also destroys objects that its callbacks own.
    while (!ended.empty()) {
        TweenNode& node = *ended.back();
        ended.pop_back();
        for (const TweenState::Child& child : node.children) ended.push_back(child.node);
        node.Unlink();
        node.lifeTie.Untie();
        node.activityTie.Untie();
        ++node.generation;
        const TweenState old = std::exchange(static_cast<TweenState&>(node), {});
        free.push_back(&node);
    }
}

}
