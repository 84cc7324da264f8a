#pragma once

#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Foundation/Saves/Records/CascadeEvents.h"
#include "Game/Services/Interface/LiveOps/CascadeEventType.h"

// What the events with crowns are, as configuration describes them. They differ in what brings crowns.
namespace Game::LiveOps::CascadeEvents {

namespace Saves = Services::Saves;
using Services::LiveOps::CascadeEventType;

// These numbers are in saves.
enum class CascadeEventScheduleType : int32_t { Weekly };
enum class CascadeEventTokenSourceType : int32_t { GoldCard, CompletedCategory };
enum class CascadeEventMultiplierType : int32_t { FirstTry, WinLevel };

struct CascadeEventKind {
    CascadeEventType type;
    const char* id;             // in configuration
    const char* analyticsName;  // of the event, and of its popup
    const char* name;           // keys of texts
    const char* rule;
};
const CascadeEventKind& GetKind(CascadeEventType type);

// An event that comes back every week.
struct CascadeEventDomainData {
    Saves::CascadeEventDomainSaveData rules;  // go into the save when it begins
    Services::Time::Schedule schedule;
};

// Throws std::invalid_argument if one of them cannot be read: then none is to be had.
std::vector<CascadeEventDomainData> ParseCascadeEvents(const Services::Configuration::CascadeEventsConfig& config);

// What a full stage gives. None if nobody knows it any more.
Services::Rewards::GameRewardEntry GetStageReward(const Saves::CascadeEventDomainSaveData& event, size_t stage);

}
