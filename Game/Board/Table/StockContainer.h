#pragma once

#include "Engine/Interface/Button.h"
#include "Engine/Objects/Reference.h"
#include "Engine/Scene/TextRenderer.h"

namespace Game::Board {

// The pile from which the player draws, and the waste beside it, onto which the drawn cards go. However many cards are
// left, the pile is at most five high. When the last one has gone, a card in its place turns the waste into a new stock.
class StockContainer : public Engine::Component {
public:
    explicit StockContainer(Engine::Tweens& tweens) : m_tweens(tweens) {}

    enum class Restore : uint8_t { No, Possible };

    void Show(int cardsLeft, Restore restore);
    int CardsShown() const { return m_cardsLeft; }

    // Where the top card of the pile lies, seen from the stock's own place.
    Engine::Vector2 Top() const;

    // The parents of the cards.
    Engine::Reference<Engine::Object> stockCards;
    Engine::Reference<Engine::Object> wasteCards;

    // What the player taps, whether to draw or to restore.
    Engine::Reference<Engine::Button> pile;
    Engine::Reference<Engine::Object> pileCards;
    Engine::Reference<Engine::Object> restoreCard;
    Engine::Reference<Engine::TextRenderer> count;

    RECORD(StockContainer);

private:
    Engine::Tweens& m_tweens;
    Engine::Tween m_countBounce;
    int m_cardsLeft = 0;
};

}
