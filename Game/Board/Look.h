#pragma once

#include <algorithm>
#include <cstdint>

namespace Game::Board {

// The game has two boards. They have the same rules, but different graphics and different layouts of the cards.
enum class Look : uint8_t { Classic, New };

// Used in the names of sprites and templates, such as "card-back-classic".
constexpr const char* NameOf(Look look) { return look == Look::New ? "new" : "classic"; }

// Distances between cards, in board units.
struct Spacing {
    int openCards;   // number of cards at the open end of a stack that lie at the full distance
    int closeCards;  // number of cards before them that lie at a small distance; the rest cover each other exactly
    float openDistance;
    float wasteDistance;  // how far each visible card of the waste lies to the left of the one before
    float stackHeight;    // height that is kept free below the first card of a stack
};

constexpr Spacing SpacingOf(Look look) {
    return look == Look::New ? Spacing{7, 4, 0.75f, 0.9f, 7.6f} : Spacing{10, 6, 0.85f, 1.0f, 9.35f};
}

// How much further down the screen a card lies than the first card of its stack.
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
