#pragma once

#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Foundation/Saves/Records/CascadeEvents.h"
#include "Game/Services/Interface/LiveOps/CascadeEventType.h"

namespace Game::LiveOps::CascadeEvents {

namespace Saves = Services::Saves;
using Services::LiveOps::CascadeEventType;

// Saves contain the values of these enums, so they must not change. The configuration calls `WinLevel` "none".
enum class CascadeEventScheduleType : int32_t { Weekly };
enum class CascadeEventTokenSourceType : int32_t { GoldCard, CompletedCategory };
enum class CascadeEventMultiplierType : int32_t { FirstTry, WinLevel };

struct CascadeEventKind {
    CascadeEventType type;
    const char* id;  // in the configuration
    const char* analyticsName;
    const char* titleKey;
    const char* ruleKey;
};
const CascadeEventKind& GetKind(CascadeEventType type);

// An event that comes back every week.
struct CascadeEventDomainData {
    Saves::CascadeEventDomainSaveData rules;  // copied into the save when the event begins
    Services::Time::Schedule schedule;
};

// Throws std::invalid_argument if any of the events is invalid.
std::vector<CascadeEventDomainData> ParseCascadeEvents(const Services::Configuration::CascadeEventsConfig& config);

// The type of the reward is None if an old save contains an unknown type.
Services::Rewards::GameRewardEntry GetStageReward(const Saves::CascadeEventDomainSaveData& event, size_t stage);

}
