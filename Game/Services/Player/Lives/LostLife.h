#pragma once

#include <optional>

#include "Engine/Interface/Label.h"
#include "Game/Services/Player/Lives/ILivesService.h"

namespace Game::Services::Lives {

// What the popups after a lost level tell about the player's lives.
struct LostLife {
    std::optional<int32_t> livesLeft;  // empty while lives are infinite
    bool isLost = false;               // whether the level has cost a life

    LostLife(const ILivesService& lives, bool isTaken) {
        if (lives.HasInfinityLives()) return;
        livesLeft = lives.CurrentLives();
        isLost = isTaken;
    }

    // Sets the text `lostKey` or `keptKey`, with the number of lives. Both popups have the same text for the last life.
    void ShowIn(Engine::Label& text, const char* lostKey, const char* keptKey) const {
        text.SetTextByKey(livesLeft == 0 ? "LevelFailedPopup/LastLife"
                          : isLost       ? lostKey
                                         : keptKey,
                          {livesLeft ? std::to_string(*livesLeft) : "∞"});
    }
};

}
