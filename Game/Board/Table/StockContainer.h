#pragma once

#include "Game/Board/Table/RestoreStockView.h"

namespace Game::Board {

// The stock, from which the player draws, and the waste beside it, which holds the drawn cards.
class StockContainer : public Engine::Component {
public:
    explicit StockContainer(Engine::Tweens& tweens) : m_tweens(tweens) {}

    // Whether the waste can be turned over. NotNeeded: the stock still has cards. Impossible: the waste is empty too.
    // Returning: its cards are on their way, and the restore button stays until they cover it.
    enum class Restore : uint8_t { NotNeeded, Possible, Impossible, Returning };

    // If `isCounted` is false, the number of cards is hidden. It fades in again later.
    void Show(int cardsLeft, Restore restore, bool isCounted = true);
    int CardsShown() const { return m_cardsLeft; }

    // Position of the top card of the pile, relative to the stock.
    Engine::Vector2 Top() const;

    // Turns the waste over. Call this after a tap on the restore button, when the player has paid the price, if there
    // is one.
    void InvokeClick() { onRestoreStockClicked.Fire(); }
    bool IsShowingRestore() const { return m_isShowingRestore; }
    Engine::Signal<> onRestoreStockClicked;
    Engine::Signal<> onRestoreStockShown;

    // Makes the pile shine when the player's boosters have been added to it.
    void ShowStarterBoosterVFX();
    void TurnOffStarterBoosterVFX() { starterBooster->SetActive(false); }

    // Parent objects of the cards.
    Engine::Reference<Engine::Object> stockCards;
    Engine::Reference<Engine::Object> wasteCards;

    Engine::Reference<Engine::Button> pile;
    Engine::Reference<Engine::Object> pileCards;
    Engine::Reference<RestoreStockView> restoreStockView;
    Engine::Reference<Engine::TextRenderer> count;
    Engine::Reference<Engine::Object> starterBooster;

    RECORD(StockContainer);

private:
    void ShowCount(bool isVisible);

    Engine::Tweens& m_tweens;
    Engine::Tween m_countBounce;
    int m_cardsLeft = 0;
    bool m_isShowingRestore = false;
};

}
