#pragma once

#include "Game/LiveOps/Events/WinStreakInfoBubbleView.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventPictures.h"
#include "Game/Services/Foundation/Saves/Records/PuzzleEvent.h"

namespace Game::LiveOps::PuzzleEvent {

using ArtworkParts = std::vector<Services::Saves::PuzzleEventArtworkPartData>;

// Covers a part of a picture that has not been bought yet, and shows its price.
class PuzzleEventPuzzleView : public BaseView {
public:
    Signal<> OnBuyPressed;

    // `part` is an index from 0, and `parts` is the number of parts.
    void Show(size_t part, size_t parts, int32_t price);
    void SetPriceVisible(bool isVisible) { m_price->SetActive(isVisible); }
    void SetAffordable(bool isAffordable) { m_priceGround->SetSprite(isAffordable ? "badge-green" : "badge-grey"); }
    // Removes the cover with an animation.
    void Unlock();
    void Refuse() { m_animator->Play("refuse"); }

private:
    Control<Animator> m_animator{this, ""};
    Control<Button> m_button{this, "", OnBuyPressed};
    Control<Image> m_piece{this, "Piece"};
    Control<Object> m_price{this, "Price"};
    Control<Image> m_priceGround{this, "Price"};
    Control<Label> m_amount{this, "Amount"};
};

// A framed picture, with covers over the parts that the player has not bought.
class PuzzleEventArtworkView : public BaseView {
public:
    Signal<int32_t> PartPressed;

    enum class Prices : uint8_t { Hidden, Shown };
    void Show(const PuzzleEventPicture& picture, const ArtworkParts& parts, Prices prices);
    void SetTokens(int32_t tokens);
    PuzzleEventPuzzleView* Cover(int32_t part) { return m_covers.at(static_cast<size_t>(part)); }
    void Unlock(int32_t part);
    // Plays the animation in which the seams between the parts disappear.
    void Join() { m_animator->Play("join"); }

private:
    void Draw(const PuzzleEventPicture& picture);

    Control<Animator> m_animator{this, ""};
    Control<Image> m_ground{this, "Ground"};
    Control<Object> m_things{this, "Things"};
    Control<Image> m_seams{this, "Seams"};
    Control<Object> m_places{this, "Covers"};
    std::vector<PuzzleEventPuzzleView*> m_covers;  // null for parts that the player has bought
    ArtworkParts m_parts;
};

// Shows how many pictures are complete, and the chest with the grand prize.
class PuzzleEventGrandPrizeView : public BaseView {
public:
    void Show(int32_t complete, size_t total, std::vector<Shop::GameRewardEntry> award,
              const Shop::SpecialPackViewContentBuilder& builder);
    // After the first call, the ticks of newly completed pictures appear with an animation.
    void SetProgress(int32_t complete);

private:
    Signal<> m_chestPressed;
    Control<Button> m_chest{this, "Chest", m_chestPressed};
    Control<Label> m_progress{this, "Progress"};
    Control<Object> m_steps{this, "Steps"};
    Control<Animator> m_won{this, "Won"};
    Control<Object> m_bubblePlace{this, "BubblePlace"};
    WinStreakInfoBubbleView* m_bubble = nullptr;
    std::vector<Animator*> m_ticks;
    std::optional<int32_t> m_complete;  // empty before the first SetProgress
    Engine::Subscription m_hears;
};

}
