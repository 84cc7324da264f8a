#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

// Offers that come and go. Durations are seconds.
namespace Game::Services::Configuration {

// Whether an offer stands below the window of a lost level.
struct ReviveConfig {
    bool reviveEnable = false;
    bool notEnoughCoins = false;  // only if the player cannot pay for going on
    RECORD(ReviveConfig);
};

struct OfferTypeConfig {
    std::string productId;
    std::vector<PackContentItemWithCondition> contents;
    int32_t discountTag = 0;  // percent
    int32_t timerDuration = 0;
    int32_t offerCooldown = 0;  // from its end to the next one
    std::string mainRewardId;   // the reward that is shown largest
    RECORD(OfferTypeConfig);
};

// Offers for new players, one after another.
struct StarterOfferConfig {
    bool notPaid = false;  // only for players who have never bought anything
    int32_t startAfterLevel = 0;
    int32_t finishAfterLevel = 0;
    ReviveConfig revive;
    bool loopOffers = false;  // after the last one comes the first again
    std::vector<OfferTypeConfig> offerTypes;
    RECORD(StarterOfferConfig);

    // Whether one of them is this product, whose id may be a whole one of the store.
    bool IsStarterPackProduct(std::string_view productId) const;
};

struct DecoyOfferConfig_ScheduleStartTimeEntry {
    std::string weekday;  // if it comes every month, the day of the month: "15"
    std::string time;
    RECORD(DecoyOfferConfig_ScheduleStartTimeEntry);
};

struct DecoyOfferConfig_ScheduleEntry {
    std::string type;  // "weekly" or "monthly"
    DecoyOfferConfig_ScheduleStartTimeEntry start;
    int32_t duration = 0;
    RECORD(DecoyOfferConfig_ScheduleEntry);

    bool IsValid() const;
    // On the clock of the server.
    Time::Schedule When() const;
};

struct DecoyOfferConfig_TagEntry {
    int32_t type = 0;      // 1: a discount, 2: a tag that says nothing more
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

// Packs side by side, of which one is clearly the best. What is not valid is passed over.
struct DecoyOfferConfig {
    std::string id;
    bool notPaid = false;
    int32_t minLevel = 0;
    bool repeatable = false;  // also after a purchase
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

struct BirthdayOfferTagEntryConfig {
    int32_t type = 0;
    int32_t discount = 0;
    RECORD(BirthdayOfferTagEntryConfig);
};

// The pictures of one edition at the places where it is shown.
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
    int32_t duration = 0;  // of one show
    std::vector<BirthdayOfferTypeEntryConfig> offerTypes;
    RECORD(BirthdayOfferEditionEntryConfig);
};

// Offers on days to celebrate.
struct BirthdayOfferConfig {
    int32_t minLevel = 0;
    bool repeatable = false;
    int32_t totalShows = 0;  // of each edition
    int32_t cooldownAfterShowing = 0;
    std::vector<BirthdayOfferEditionEntryConfig> editions;
    RECORD(BirthdayOfferConfig);
};

// A bank for a certain number of coins.
struct PiggyTypeConfig {
    std::string id;
    bool isRoyal = false;  // it looks like a king's
    int32_t piggyCoinsPerLevel = 0;
    int32_t minTargetCoins = 0;  // with so many it can be bought
    int32_t maxTargetCoins = 0;  // and with so many it is full
    std::vector<PackContentItemWithCondition> contents;
    RECORD(PiggyTypeConfig);
};

// Coins that wait in a bank, level by level, until the player buys it.
struct PiggyBankConfig {
    std::string id;  // of the product, whichever bank it is
    bool notPaid = false;
    int32_t startAfterLevel = 0;
    ReviveConfig revive;
    std::vector<WeeklySchedule> schedule;
    std::vector<PiggyTypeConfig> piggyTypes;
    RECORD(PiggyBankConfig);
};

}
