#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Modules/Analytics/AnalyticsType.h"
#include "Modules/Analytics/EventParams.h"

namespace Game::Services::Analytics {

using Velmora::Analytics::AnalyticsType;
using Velmora::Analytics::EventParams;

// What many events say of the player and the game.
class AnalyticsPropertiesProvider : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    int32_t GetLevelOrder() const;  // of the next level to play, from 1
    std::string GetLevelType() const;
    std::string GetLocaleCode() const;
    std::string GetAvailableCodesForChange() const;
    std::string GetUiVersion() const;

    // What the player owns.
    void AddEconomySnapshot(EventParams& event) const;
};

}
