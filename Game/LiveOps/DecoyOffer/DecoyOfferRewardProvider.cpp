#include "Game/LiveOps/DecoyOffer/DecoyOfferRewardProvider.h"

#include <algorithm>

#include "Game/LiveOps/Offers/OfferLog.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::LiveOps::DecoyOffer {

static const DecoyOfferConfig_TypeEntry* FindOfferType(const DecoyOfferConfig_EventEntry* event,
                                                       std::string_view productId) {
    if (!event) return nullptr;
    const auto found = std::ranges::find(event->offerTypes, productId, &DecoyOfferConfig_TypeEntry::id);
    return found == event->offerTypes.end() ? nullptr : &*found;
}

const DecoyOfferConfig_EventEntry* DecoyOfferRewardProvider::GetEventEntry(std::string_view eventId) const {
    const auto found = std::ranges::find_if(m_config.events, [&](const DecoyOfferConfig_EventEntry& event) {
        return event.eventId == eventId && event.IsValid();
    });
    return found == m_config.events.end() ? nullptr : &*found;
}

const DecoyOfferConfig_ContentEntry* DecoyOfferRewardProvider::SelectBestContent(
    const DecoyOfferConfig_TypeEntry& type) const {
    return FeaturePart::SelectBestContent(type.contents, std::mem_fn(&DecoyOfferConfig_ContentEntry::IsValid));
}

const DecoyOfferConfig_EventEntry* DecoyOfferRewardProvider::GetActiveEvent() const {
    const StoredTime start = Data<Saves::DecoyOfferData>().startTimeOfferShown;
    if (start.IsNever()) return Answer(nullptr, "{0} GetActiveEvent - offer never shown, no active event", LogTag);
    const auto shown = m_schedule.TryGetShownScheduleItem(start.Utc());
    if (!shown) {
        return Answer(nullptr, "{0} GetActiveEvent - no schedule item for stored startTime '{1}'", LogTag,
                      ToLogText(start.Utc()));
    }
    return Answer(GetEventEntry(shown->editionId), "{0} GetActiveEvent - stored startTime '{1}' -> eventId '{2}'", LogTag,
                  ToLogText(start.Utc()), shown->editionId);
}

const DecoyOfferConfig_TypeEntry* DecoyOfferRewardProvider::FindActiveOfferType(std::string_view productId) const {
    const auto* active = GetActiveEvent();
    const auto* type = FindOfferType(active, productId);
    if (type) {
        return Answer(type, "{0} FindActiveOfferType - productId '{1}' resolved in active event '{2}'", LogTag, productId,
                      active->eventId);
    }
    for (const auto& event : m_config.events) {
        if (type) break;
        type = FindOfferType(&event, productId);
    }
    return Answer(
        type,
        "{0} FindActiveOfferType - productId '{1}' NOT in active event (activeEvent '{2}'), fallback to first-match "
        "across events: {3}",
        LogTag, productId, active ? active->eventId : "none", type ? "found" : "null");
}

bool DecoyOfferRewardProvider::HasActiveOfferProduct(std::string_view productId) const {
    const auto* active = GetActiveEvent();
    if (!active) {
        return Answer(false, "{0} HasActiveOfferProduct - productId '{1}' couldn't find active event", LogTag, productId);
    }
    const bool isSold = FindOfferType(active, productId) != nullptr;
    return Answer(isSold, "{0} HasActiveOfferProduct - productId '{1}' has in active event '{2}' {3}", LogTag, productId,
                  active->eventId, isSold);
}

bool DecoyOfferRewardProvider::HasContent(std::string_view eventId) const {
    const auto* event = GetEventEntry(eventId);
    return event && std::ranges::any_of(event->offerTypes, [this](const DecoyOfferConfig_TypeEntry& type) {
               return type.IsValid() && SelectBestContent(type);
           });
}

std::vector<GameRewardEntry> DecoyOfferRewardProvider::GetRewards(const DecoyOfferConfig_ContentEntry& content) const {
    std::vector<GameRewardEntry> rewards;
    for (const auto& reward : content.rewards) {
        const auto type = reward.Type();
        if (reward.amount <= 0) continue;
        if (type && Engine::NameOf(*type) == reward.type) {
            rewards.push_back({*type, reward.amount});
        } else {
            m_logger.Warning("{0} ConvertToGameRewardEntries - unknown reward type '{1}', skipped", LogTag, reward.type);
        }
    }
    return rewards;
}

bool DecoyOfferRewardProvider::IsValidFor(std::string_view packId) const {
    return !packId.empty() && FindActiveOfferType(packId);
}

std::vector<GameRewardEntry> DecoyOfferRewardProvider::GetPackContent(std::string_view packId,
                                                                      Services::Purchases::ContentId contentId) const {
    const auto* type = FindActiveOfferType(packId);
    if (!type) return {};
    if (!contentId) {
        const auto* best = SelectBestContent(*type);
        return best ? GetRewards(*best) : std::vector<GameRewardEntry>();
    }
    for (const auto& content : type->contents) {
        if (!contentId->empty() && Services::Texts::EqualIgnoringCase(content.contentId, *contentId)) {
            return GetRewards(content);
        }
    }
    return {};
}

}
