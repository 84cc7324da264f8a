#pragma once

#include <span>

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Templates.h"
#include "Game/Board/Table/Tabletop.h"

namespace Game::Board {

enum class TutorialHand : uint8_t { No, Yes };

// Shows a move by example: copies of the cards go where they belong, again and again, until somebody has seen enough.
class HintAnimation {
public:
    HintAnimation(Tabletop& table, Look look, Engine::Tweens& tweens, Engine::Templates& templates)
        : m_table(table), m_look(look), m_tweens(tweens), m_templates(templates) {}
    ~HintAnimation() { Stop(); }

    // The lowest card first. `target` is a place of the world. A hand shows what fingers have to do.
    void ShowMove(std::span<const Core::CardHandle> cards, Engine::Vector2 target, TutorialHand hand);
    // That the stock wants to be tapped, whether cards are left there or not.
    void ShowStock();
    // What happens then: a copy of its top card turns over on its way to the waste. A hand shows where to tap.
    void ShowDraw(Core::CardHandle topCard);
    void Stop();
    // Also in the moment before it can be seen.
    bool IsOn() const { return static_cast<bool>(m_hint); }

private:
    void Fly(Engine::Object& hint, Engine::Vector2 target);
    void Draw(Engine::Object& card, Card& copy);
    void CopyCards(std::span<const Core::CardHandle> cards, Engine::Object& place);

    Tabletop& m_table;
    Look m_look;
    Engine::Tweens& m_tweens;
    Engine::Templates& m_templates;
    Engine::Handle<Engine::Object> m_hint;
};

}
