#pragma once

#include <algorithm>
#include <cstdint>

namespace Game::Board {

// The game has two boards. They are played alike, but look different and lay out their cards differently.
enum class Look : uint8_t { Classic, New };

// As pictures and templates call it: "card-back-classic".
constexpr const char* NameOf(Look look) { return look == Look::New ? "new" : "classic"; }

// How far from one another cards lie, in units of the board.
struct Spacing {
    int openCards;   // so many cards of a stack lie at the full distance, counted from the top
    int closeCards;  // so many below them at a small one, and the rest on one another
    float openDistance;
    float wasteDistance;  // to the left, for each of the three cards of the waste that are seen
    float stackHeight;    // the room that is left for a high stack, from its upper end
};

constexpr Spacing SpacingOf(Look look) {
    return look == Look::New ? Spacing{7, 4, 0.75f, 0.9f, 7.6f} : Spacing{10, 6, 0.85f, 1.0f, 9.35f};
}

// How far below the upper end of its stack a card lies; 0 is the bottom card.
constexpr float CalculateCardOffsetY(int positionInContainer, int totalCards, Look look) {
    constexpr float closeDistance = 0.2f;
    constexpr float gap = 0.28f;  // between the close cards and the open ones
    const Spacing spacing = SpacingOf(look);
    const int firstOpen = std::max(0, totalCards - spacing.openCards);
    const int firstClose = std::max(0, firstOpen - spacing.closeCards);
    if (positionInContainer < firstOpen) {
        return static_cast<float>(std::max(0, positionInContainer - firstClose)) * closeDistance;
    }
    const float closePart =
        firstOpen > firstClose ? static_cast<float>(firstOpen - firstClose - 1) * closeDistance + gap : 0;
    return closePart + static_cast<float>(positionInContainer - firstOpen) * spacing.openDistance;
}

}
