#pragma once

#include <string_view>

// Ids of events and offers in `LiveOps.json`. Their buttons on the main screen and their mini-games have the same ids.
// Analytics use other names, and so do the popups on the main screen.
namespace Game::Services::LiveOps::FeatureIds {

inline constexpr std::string_view WinStreak = "win_streak";
inline constexpr std::string_view WeekendRace = "weekend_race";
inline constexpr std::string_view LavaQuest = "lava_quest";
inline constexpr std::string_view CascadeEvents = "cascade-events";
inline constexpr std::string_view DailyRewards = "daily_rewards";
inline constexpr std::string_view Digging = "digging_event";
inline constexpr std::string_view PuzzleEvent = "puzzle_event";
inline constexpr std::string_view EndlessTreasure = "treasure_event";
inline constexpr std::string_view StarterOffer = "starter_offer";
inline constexpr std::string_view DecoyOffer = "decoy_offer";
inline constexpr std::string_view PiggyBank = "piggy_bank";
inline constexpr std::string_view BirthdayOffer = "bd_offer";

}
