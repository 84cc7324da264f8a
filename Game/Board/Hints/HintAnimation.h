#pragma once

#include <span>

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Templates.h"
#include "Game/Board/Table/Tabletop.h"

namespace Game::Board {

enum class TutorialHand : uint8_t { No, Yes };

// Each hint repeats until Stop is called.
class HintAnimation {
public:
    HintAnimation(Tabletop& table, Look look, Engine::Tweens& tweens, Engine::Templates& templates)
        : m_table(table), m_look(look), m_tweens(tweens), m_templates(templates) {}
    ~HintAnimation() { Stop(); }

    // `cards` begins with the card that lies under the others. `target` is a world position.
    void ShowMove(std::span<const Core::CardHandle> cards, Engine::Vector2 target, TutorialHand hand);
    // Highlights the stock, so that the player taps it.
    void ShowStock();
    // Demonstrates drawing: a hand taps the stock, and a copy of the top card turns over on its way to the waste.
    void ShowDraw(Core::CardHandle topCard);
    void Stop();
    // Also true during the delay before the hint is visible.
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
