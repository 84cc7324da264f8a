#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

// Durations are in seconds.
namespace Game::Services::Configuration {

// Whether an offer can be shown at the bottom of a window for a lost level. See ReviveBottomBoxConfig.
struct ReviveConfig {
    bool reviveEnable = false;
    bool notEnoughCoins = false;  // only if the player has too few coins to continue the level or to buy lives
    RECORD(ReviveConfig);
};

struct OfferTypeConfig {
    std::string productId;
    std::vector<PackContentItemWithCondition> contents;
    int32_t discountTag = 0;  // percent
    int32_t timerDuration = 0;
    int32_t offerCooldown = 0;  // pause between the end of this offer and the start of the next
    std::string mainRewardId;   // the reward that is shown largest
    RECORD(OfferTypeConfig);
};

// A sequence of offers for new players.
struct StarterOfferConfig {
    bool notPaid = false;  // only for players who have never bought anything
    int32_t startAfterLevel = 0;
    int32_t finishAfterLevel = 0;
    ReviveConfig revive;
    bool loopOffers = false;
    std::vector<OfferTypeConfig> offerTypes;
    RECORD(StarterOfferConfig);

    // Accepts full and short product ids.
    bool IsStarterPackProduct(std::string_view productId) const;
};

struct DecoyOfferConfig_ScheduleStartTimeEntry {
    std::string weekday;  // for a monthly schedule, the day of the month: "15"
    std::string time;
    RECORD(DecoyOfferConfig_ScheduleStartTimeEntry);
};

struct DecoyOfferConfig_ScheduleEntry {
    std::string type;  // "weekly" or "monthly"
    DecoyOfferConfig_ScheduleStartTimeEntry start;
    int32_t duration = 0;
    RECORD(DecoyOfferConfig_ScheduleEntry);

    bool IsValid() const;
    // The schedule is in UTC, not in the player's time zone.
    Time::Schedule ToSchedule() const;
};

struct DecoyOfferConfig_TagEntry {
    int32_t type = 0;      // 1: a discount, 2: a tag without a number
    int32_t discount = 0;  // percent
    RECORD(DecoyOfferConfig_TagEntry);

    bool IsValid() const { return type == 2 || (type == 1 && discount > 0); }
};

struct DecoyOfferConfig_ContentEntry {
    std::string contentId;
    int32_t priority = 0;
    std::vector<NamedReward> rewards;
    std::vector<Conditions::ConfigCondition> conditions;
    std::vector<DecoyOfferConfig_TagEntry> tag;  // the first valid one is shown
    RECORD(DecoyOfferConfig_ContentEntry);

    bool IsValid() const;
};

struct DecoyOfferConfig_TypeEntry {
    std::string id;  // of the product
    std::vector<DecoyOfferConfig_ContentEntry> contents;
    RECORD(DecoyOfferConfig_TypeEntry);

    bool IsValid() const;
};

struct DecoyOfferConfig_EventEntry {
    std::string eventId;
    std::vector<DecoyOfferConfig_ScheduleEntry> schedule;
    std::vector<DecoyOfferConfig_TypeEntry> offerTypes;
    RECORD(DecoyOfferConfig_EventEntry);

    bool IsValid() const;
};

// Several packs side by side, one of which is clearly the best deal. The offer ignores entries that are not valid.
struct DecoyOfferConfig {
    std::string id;
    bool notPaid = false;
    int32_t minLevel = 0;     // the offer starts after this level
    bool repeatable = false;  // can return after a purchase
    int32_t totalShows = 0;
    std::vector<DecoyOfferConfig_EventEntry> events;
    RECORD(DecoyOfferConfig);

    bool IsValid() const;
};

struct BirthdayOfferScheduleTimeEntryConfig {
    std::string date;  // "2026-03-01"
    std::string time;  // "09:30"
    RECORD(BirthdayOfferScheduleTimeEntryConfig);
};

struct BirthdayOfferScheduleEntryConfig {
    BirthdayOfferScheduleTimeEntryConfig start;
    BirthdayOfferScheduleTimeEntryConfig end;
    RECORD(BirthdayOfferScheduleEntryConfig);
};

// See DecoyOfferConfig_TagEntry.
struct BirthdayOfferTagEntryConfig {
    int32_t type = 0;
    int32_t discount = 0;
    RECORD(BirthdayOfferTagEntryConfig);
};

struct BirthdayOfferAssetsConfig {
    std::string popupHeaderAssetKey;
    std::string popupIllustrationAssetKey;
    std::string footerIllustrationAssetKey;
    std::string footerOfferBackgroundAssetKey;
    std::string shopIllustrationAssetKey;
    std::string shopOfferBackgroundAssetKey;
    RECORD(BirthdayOfferAssetsConfig);
};

struct BirthdayOfferContentEntryConfig {
    std::string contentId;
    int32_t priority = 0;
    std::vector<NamedReward> rewards;
    std::vector<Conditions::ConfigCondition> conditions;
    BirthdayOfferTagEntryConfig tag;
    BirthdayOfferAssetsConfig assets;
    RECORD(BirthdayOfferContentEntryConfig);
};

struct BirthdayOfferTypeEntryConfig {
    std::string productId;
    std::vector<BirthdayOfferContentEntryConfig> contents;
    RECORD(BirthdayOfferTypeEntryConfig);
};

struct BirthdayOfferEditionEntryConfig {
    std::string id;
    std::vector<BirthdayOfferScheduleEntryConfig> schedule;
    int32_t duration = 0;  // how long the offer is available each time it is shown
    std::vector<BirthdayOfferTypeEntryConfig> offerTypes;
    RECORD(BirthdayOfferEditionEntryConfig);
};

// The offer for the birthday of the game. Each year has its own edition, with its own schedule, packs and images. If
// `repeatable` is set, an edition can be shown several times, until the player buys it.
struct BirthdayOfferConfig {
    int32_t minLevel = 0;
    bool repeatable = false;
    int32_t totalShows = 0;  // maximum number of showings per edition
    int32_t cooldownAfterShowing = 0;
    std::vector<BirthdayOfferEditionEntryConfig> editions;
    RECORD(BirthdayOfferConfig);
};

// One kind of piggy bank. Each period of the schedule begins with the first kind in the list. Once the player has
// bought that bank, the next kind follows.
struct PiggyTypeConfig {
    std::string id;
    bool isRoyal = false;  // selects the royal design
    int32_t piggyCoinsPerLevel = 0;
    int32_t minTargetCoins = 0;  // the bank can be bought from this number of coins on
    int32_t maxTargetCoins = 0;  // the bank is full at this number of coins
    std::vector<PackContentItemWithCondition> contents;
    RECORD(PiggyTypeConfig);
};

// Each won level adds coins to a piggy bank. The player gets them by buying the bank.
struct PiggyBankConfig {
    std::string id;  // id of the product, the same for all `piggyTypes`
    bool notPaid = false;
    int32_t startAfterLevel = 0;
    ReviveConfig revive;
    std::vector<WeeklySchedule> schedule;
    std::vector<PiggyTypeConfig> piggyTypes;
    RECORD(PiggyBankConfig);
};

}
