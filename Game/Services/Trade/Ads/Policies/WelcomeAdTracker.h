#pragma once

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Ads::inline Policies {

// The first advertisement that the main screen asks for has a rule of its own. Each start of the game has one.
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
