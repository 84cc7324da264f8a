#pragma once

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Ads::inline Policies {

// The welcome ad is the first ad that the main screen requests after the start of the game. It has a cooldown of its
// own.
class WelcomeAdTracker {
public:
    static constexpr std::string_view WelcomePlacement = "main";

    bool IsWelcomeAd(std::string_view placement) const {
        return !m_hasBeenRequested && Texts::EqualIgnoringCase(placement, WelcomePlacement);
    }
    void SetWelcomeAdRequested() { m_hasBeenRequested = true; }

private:
    bool m_hasBeenRequested = false;
};

}
