#include "Engine/Movement/Tweens.h"

#include "Engine/Movement/TweenPlayer.h"

#include <algorithm>

namespace Engine::Movement {

Tweens::Tweens(Frame& frame) : m_player(new TweenPlayer(frame)) {}
Tweens::~Tweens() { m_player->Close(); }

Tween Tweens::Start(Lifetime& life, Motion motion, float seconds) {
    TweenNode* node = m_player->Make(life);
    if (!node) return {};
    node->motion = std::move(motion);
    node->motion.seed = ++m_player->made * 4;
    node->length = std::max(0.0f, seconds);
    return node->Handle();
}

Tween Tweens::Call(Lifetime& life, float seconds, std::function<void()> callback) {
    return Start(life, {}, 0).Delayed(seconds).OnComplete(std::move(callback));
}

Sequence Tweens::NewSequence(Lifetime& life) {
    TweenNode* node = m_player->Make(life);
    if (!node) return {};
    node->isSequence = true;
    return Sequence(node->Handle());
}

void Tweens::Kill(const Lifetime& life) {
    m_player->ForEach([&](TweenNode& node) {
        if (node.life == &life) node.Finish(Ending::Killed);
    });
}

void Tweens::Complete(const Lifetime& life) {
    m_player->ForEach([&](TweenNode& node) {
        if (node.life == &life) node.Complete();
    });
}

void Tweens::Kill(Name name) {
    m_player->ForEach([&](TweenNode& node) {
        if (node.name == name) node.Finish(Ending::Killed);
    });
}

void Tweens::Complete(Name name) {
    m_player->ForEach([&](TweenNode& node) {
        if (node.name == name) node.Complete();
    });
}

void Tweens::KillAll() {
    m_player->ForEach([](TweenNode& node) { node.Finish(Ending::Killed); });
}

std::size_t Tweens::Count() const {
    std::size_t count = 0;
    m_player->ForEach([&](TweenNode& node) { count += node.parent == nullptr; });
    return count;
}

}
