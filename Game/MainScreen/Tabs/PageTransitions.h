#pragma once

#include "Engine/Movement/Tweens.h"
#include "Game/Services/Interface/NavigationBar/NavigationService.h"

namespace Game::MainScreen {

enum class MoveTransitionType : int32_t { Up, Down, Left, Right };

// Slides a page from one offset to another. The unit of the offsets is the size of the page.
class MoveTransition : public Services::NavigationBar::ITransition {
public:
    Engine::Task<> Play(Engine::Area& page, float seconds, Engine::Ease ease) override {
        const Engine::Vector2 size = page.LocalRect().Size();
        page.offset = m_from * size;
        co_await m_tweens.To(OffsetOf(page), m_to * size, seconds).Eased(ease).Ended();
    }

protected:
    MoveTransition(Engine::Tweens& tweens, Engine::Vector2 from, Engine::Vector2 to)
        : m_tweens(tweens), m_from(from), m_to(to) {}

private:
    static Engine::Property<Engine::Vector2> OffsetOf(Engine::Area& page) {
        return Engine::Property<Engine::Vector2>(
            page, [&page] { return page.offset; }, [&page](const Engine::Vector2& offset) { page.offset = offset; });
    }

    Engine::Tweens& m_tweens;
    const Engine::Vector2 m_from;
    const Engine::Vector2 m_to;
};

// Slides a page into the screen. `type` is the direction of the movement.
class MoveTransitionIn : public MoveTransition {
public:
    MoveTransitionIn(Engine::Tweens& tweens, MoveTransitionType type) : MoveTransition(tweens, StartOf(type), {}) {}

private:
    static Engine::Vector2 StartOf(MoveTransitionType type) {
        constexpr Engine::Vector2 Starts[] = {{0, -1}, {0, 1}, {1, 0}, {-1, 0}};
        return Starts[static_cast<size_t>(type)];
    }
};

// Slides a page out of the screen. With Left and Right, it moves in that direction. With Up and Down, it moves in the
// opposite direction, back to where it came from.
class MoveTransitionOut : public MoveTransition {
public:
    MoveTransitionOut(Engine::Tweens& tweens, MoveTransitionType type) : MoveTransition(tweens, {}, EndOf(type)) {}

private:
    static Engine::Vector2 EndOf(MoveTransitionType type) {
        constexpr Engine::Vector2 Ends[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};
        return Ends[static_cast<size_t>(type)];
    }
};

// If the new tab is to the right of the previous one, the pages move left. Otherwise they move right.
class DirectionalPageTransitionStrategy : public Services::NavigationBar::IPageTransitionStrategy {
public:
    explicit DirectionalPageTransitionStrategy(Engine::Tweens& tweens)
        : m_inLeft(tweens, MoveTransitionType::Left), m_inRight(tweens, MoveTransitionType::Right),
          m_outLeft(tweens, MoveTransitionType::Left), m_outRight(tweens, MoveTransitionType::Right) {}

    Services::NavigationBar::ITransition& GetInTransition(int32_t previous, int32_t current) override {
        return previous < current ? m_inLeft : m_inRight;
    }
    Services::NavigationBar::ITransition& GetOutTransition(int32_t previous, int32_t current) override {
        return previous < current ? m_outLeft : m_outRight;
    }

private:
    MoveTransitionIn m_inLeft;
    MoveTransitionIn m_inRight;
    MoveTransitionOut m_outLeft;
    MoveTransitionOut m_outRight;
};

}
