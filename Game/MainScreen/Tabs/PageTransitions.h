#pragma once

#include <map>

#include "Engine/Movement/Tweens.h"
#include "Game/Services/NavigationBar/NavigationService.h"

namespace Game::MainScreen {

// Slides a page from one place to another, both given in its own widths.
class MoveTransition : public Services::NavigationBar::ITransition {
public:
    MoveTransition(Engine::Tweens& tweens, float from, float to) : m_tweens(tweens), m_from(from), m_to(to) {}
    Engine::Task<> Play(Engine::Area& page, float seconds, Engine::Ease ease) override {
        const float width = page.LocalRect().width;
        const Engine::Vector2 end{m_to * width, page.offset.y};
        page.offset.x = m_from * width;
        co_await m_tweens.To(MemberOf(page), end, seconds).Eased(ease).Ended();
    }

private:
    static Engine::Property<Engine::Vector2> MemberOf(Engine::Area& page) {
        return Engine::Property<Engine::Vector2>(
            page, [&page] { return page.offset; }, [&page](const Engine::Vector2& offset) { page.offset = offset; });
    }

    Engine::Tweens& m_tweens;
    const float m_from;
    const float m_to;
};

// Pages lie beside each other as their buttons do: one further to the right comes from there, and the other leaves to the left.
class DirectionalPageTransitionStrategy : public Services::NavigationBar::IPageTransitionStrategy {
public:
    explicit DirectionalPageTransitionStrategy(Engine::Tweens& tweens)
        : m_inFromRight(tweens, 1, 0), m_inFromLeft(tweens, -1, 0), m_outToLeft(tweens, 0, -1), m_outToRight(tweens, 0, 1) {}

    Services::NavigationBar::ITransition& GetInTransition(int32_t previous, int32_t current) override {
        return previous < current ? m_inFromRight : m_inFromLeft;
    }
    Services::NavigationBar::ITransition& GetOutTransition(int32_t previous, int32_t current) override {
        return previous < current ? m_outToLeft : m_outToRight;
    }

private:
    MoveTransition m_inFromRight;
    MoveTransition m_inFromLeft;
    MoveTransition m_outToLeft;
    MoveTransition m_outToRight;
};

}
