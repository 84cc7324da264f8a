#pragma once

#include "Game/Board/Table/RestoreStockView.h"

namespace Game::Board {

// The pile from which the player draws, and the waste beside it, onto which the drawn cards go. However many cards are
// left, the pile is at most five high. When the last one has gone, a card in its place turns the waste into a new stock.
class StockContainer : public Engine::Component {
public:
    explicit StockContainer(Engine::Tweens& tweens) : m_tweens(tweens) {}

    // Whether the waste can be turned over. There may be cards left, or nothing anywhere.
    enum class Restore : uint8_t { NotNeeded, Possible, Impossible };

    void Show(int cardsLeft, Restore restore);
    int CardsShown() const { return m_cardsLeft; }

    // Where the top card of the pile lies, seen from the stock's own place.
    Engine::Vector2 Top() const;

    // A tap on the restore card is heard by those who run the level. This turns the waste over.
    void InvokeClick() { onRestoreStockClicked.Fire(); }
    bool IsShowingRestore() const { return m_isShowingRestore; }
    Engine::Signal<> onRestoreStockClicked;
    Engine::Signal<> onRestoreStockShown;

    // The boosters that the player has brought have gone into the pile: it shines.
    void ShowStarterBoosterVFX();
    void TurnOffStarterBoosterVFX() { starterBooster->SetActive(false); }

    // The parents of the cards.
    Engine::Reference<Engine::Object> stockCards;
    Engine::Reference<Engine::Object> wasteCards;

    // What the player taps to draw.
    Engine::Reference<Engine::Button> pile;
    Engine::Reference<Engine::Object> pileCards;
    Engine::Reference<RestoreStockView> restoreStockView;
    Engine::Reference<Engine::TextRenderer> count;
    Engine::Reference<Engine::Object> starterBooster;

    RECORD(StockContainer);

private:
    void ShowCount(int cardsLeft);

    Engine::Tweens& m_tweens;
    Engine::Tween m_countBounce;
    int m_cardsLeft = 0;
    bool m_isShowingRestore = false;
};

}
