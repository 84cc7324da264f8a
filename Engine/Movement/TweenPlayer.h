#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Movement/TweenNode.h"

#include <deque>
#include <vector>

namespace Engine {
class ErrorReporter;
}

namespace Engine::Movement {

// Owns and updates all tweens. If a callback destroys the `Tweens` object that this belongs to, the TweenPlayer lives on
// until its running calls have returned.
struct TweenPlayer {
    // Each function that may end tweens holds a Work. Ended tweens stay in the lists until the outermost Work is
    // destroyed, so that loops over the lists can continue.
    class Work {
    public:
        explicit Work(TweenPlayer& player) : m_player(player) { ++player.works; }
        ~Work() {
            if (m_player.works == 1) m_player.FreeEnded();
            if (--m_player.works == 0 && m_player.isClosed) delete &m_player;
        }

    private:
        TweenPlayer& m_player;
    };

    explicit TweenPlayer(Frame& frame);

    TweenNode* Make(Lifetime& life);
    void Move(double delta, double unscaledDelta);
    void Close();
    void FreeEnded();

    // Calls `what` for every tween that exists at the start of this call, including those in sequences.
    template <typename Do>
    void ForEach(Do what) {
        const Work work(*this);
        const std::uint32_t now = ++pass;
        for (Link* link = tweens.Next(); link != &tweens; link = link->Next()) {
            auto& node = static_cast<TweenNode&>(*link);
            if (node.createdInPass < now) Visit(node, what);
        }
    }

    template <typename Do>
    static void Visit(TweenNode& node, Do& what) {
        if (!node.hasEnded) what(node);
        for (std::size_t i = 0; i < node.children.size(); ++i) Visit(*node.children[i].node, what);
    }

    const ErrorReporter& errors;
    std::deque<TweenNode> nodes;
    std::vector<TweenNode*> free;
    std::vector<TweenNode*> ended;
    Link tweens;
    std::uint32_t pass = 0;
    std::uint32_t made = 0;
    int works = 0;
    bool isClosed = false;
    Subscription update;
};

}
