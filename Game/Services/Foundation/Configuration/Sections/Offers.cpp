#include "Game/Services/Foundation/Configuration/Sections/Offers.h"

#include <algorithm>
#include <charconv>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Foundation/Time/Calendar.h"

namespace Game::Services::Configuration {

RECORD_MEMBERS(ReviveConfig, "Game.Services.Configuration.ReviveConfig", reviveEnable, notEnoughCoins)
RECORD_MEMBERS(OfferTypeConfig, "Game.Services.Configuration.OfferTypeConfig", productId, contents, discountTag,
               timerDuration, offerCooldown, mainRewardId)
RECORD_MEMBERS(StarterOfferConfig, "Game.Services.Configuration.StarterOfferConfig", notPaid, startAfterLevel,
               finishAfterLevel, revive, loopOffers, offerTypes)
RECORD_MEMBERS(DecoyOfferConfig_ScheduleStartTimeEntry,
               "Game.Services.Configuration.DecoyOfferConfig_ScheduleStartTimeEntry", weekday, time)
RECORD_MEMBERS(DecoyOfferConfig_ScheduleEntry, "Game.Services.Configuration.DecoyOfferConfig_ScheduleEntry", type, start,
               duration)
RECORD_MEMBERS(DecoyOfferConfig_TagEntry, "Game.Services.Configuration.DecoyOfferConfig_TagEntry", type, discount)
RECORD_MEMBERS(DecoyOfferConfig_ContentEntry, "Game.Services.Configuration.DecoyOfferConfig_ContentEntry", contentId,
               priority, rewards, conditions, tag)
RECORD_MEMBERS(DecoyOfferConfig_TypeEntry, "Game.Services.Configuration.DecoyOfferConfig_TypeEntry", id, contents)
RECORD_MEMBERS(DecoyOfferConfig_EventEntry, "Game.Services.Configuration.DecoyOfferConfig_EventEntry", eventId, schedule,
               offerTypes)
RECORD_MEMBERS(DecoyOfferConfig, "Game.Services.Configuration.DecoyOfferConfig", id, notPaid, minLevel, repeatable,
               totalShows, events)
RECORD_MEMBERS(BirthdayOfferScheduleTimeEntryConfig, "Game.Services.Configuration.BirthdayOfferScheduleTimeEntryConfig",
               date, time)
RECORD_MEMBERS(BirthdayOfferScheduleEntryConfig, "Game.Services.Configuration.BirthdayOfferScheduleEntryConfig", start, end)
RECORD_MEMBERS(BirthdayOfferTagEntryConfig, "Game.Services.Configuration.BirthdayOfferTagEntryConfig", type, discount)
RECORD_MEMBERS(BirthdayOfferAssetsConfig, "Game.Services.Configuration.BirthdayOfferAssetsConfig", popupHeaderAssetKey,
               popupIllustrationAssetKey, footerIllustrationAssetKey, footerOfferBackgroundAssetKey,
               shopIllustrationAssetKey, shopOfferBackgroundAssetKey)
RECORD_MEMBERS(BirthdayOfferContentEntryConfig, "Game.Services.Configuration.BirthdayOfferContentEntryConfig", contentId,
               priority, rewards, conditions, tag, assets)
RECORD_MEMBERS(BirthdayOfferTypeEntryConfig, "Game.Services.Configuration.BirthdayOfferTypeEntryConfig", productId, contents)
RECORD_MEMBERS(BirthdayOfferEditionEntryConfig, "Game.Services.Configuration.BirthdayOfferEditionEntryConfig", id, schedule,
               duration, offerTypes)
RECORD_MEMBERS(BirthdayOfferConfig, "Game.Services.Configuration.BirthdayOfferConfig", minLevel, repeatable, totalShows,
               cooldownAfterShowing, editions)
RECORD_MEMBERS(PiggyTypeConfig, "Game.Services.Configuration.PiggyTypeConfig", id, isRoyal, piggyCoinsPerLevel,
               minTargetCoins, maxTargetCoins, contents)
RECORD_MEMBERS(PiggyBankConfig, "Game.Services.Configuration.PiggyBankConfig", id, notPaid, startAfterLevel, revive,
               schedule, piggyTypes)

bool StarterOfferConfig::IsStarterPackProduct(std::string_view productId) const {
    return !productId.empty() && std::ranges::any_of(offerTypes, [productId](const OfferTypeConfig& offer) {
        return Texts::EqualIgnoringCase(GetShortProductId(offer.productId), GetShortProductId(productId));
    });
}

template <class Entry>
static bool HasValid(const std::vector<Entry>& entries) {
    return std::ranges::any_of(entries, &Entry::IsValid);
}

bool DecoyOfferConfig_ScheduleEntry::IsValid() const {
    return !type.empty() && !start.weekday.empty() && !start.time.empty() && duration > 0;
}

Time::Schedule DecoyOfferConfig_ScheduleEntry::ToSchedule() const {
    const std::chrono::seconds length(duration);
    if (type == "weekly") {
        Time::Schedule schedule = WeeklyTime{start.weekday, start.time}.For(length);
        schedule.endsBeforeDayOfStart = false;
        return schedule;
    }
    unsigned day = 0;
    const char* const end = start.weekday.data() + start.weekday.size();
    const bool isDay = std::from_chars(start.weekday.data(), end, day).ptr == end && day >= 1 && day <= 31;
    const auto timeOfDay = Time::ParseTimeOfDay(start.time);
    if (type != "monthly" || !isDay || !timeOfDay) return {};
    const std::chrono::local_days anyMonth(std::chrono::year(2000) / std::chrono::January / day);
    return {.first = anyMonth + *timeOfDay, .duration = length, .isMonthly = true};
}

bool DecoyOfferConfig_ContentEntry::IsValid() const {
    return !contentId.empty() &&
           std::ranges::any_of(rewards, [](const NamedReward& reward) { return !reward.type.empty() && reward.amount > 0; });
}

bool DecoyOfferConfig_TypeEntry::IsValid() const { return !id.empty() && HasValid(contents); }

bool DecoyOfferConfig_EventEntry::IsValid() const { return !eventId.empty() && HasValid(schedule) && HasValid(offerTypes); }

bool DecoyOfferConfig::IsValid() const { return !id.empty() && minLevel >= 0 && totalShows >= 1 && HasValid(events); }

}
