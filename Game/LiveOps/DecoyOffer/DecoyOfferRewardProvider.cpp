#include "Game/LiveOps/DecoyOffer/DecoyOfferRewardProvider.h"

#include "Game/LiveOps/Offers/OfferLog.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::DecoyOffer {

DecoyOfferRewardProvider::DecoyOfferRewardProvider(Engine::Container& services)
    : OfferEditions(services, services.Get<Configuration::DecoyOfferConfig>().events,
                    {.logTag = LogTag, .edition = "event", .activeEdition = "activeEvent"}) {}

const DecoyOfferConfig_EventEntry* DecoyOfferRewardProvider::GetEventEntry(std::string_view eventId) const {
    const auto found = std::ranges::find_if(
        m_editions, [&](const DecoyOfferConfig_EventEntry& event) { return event.eventId == eventId && event.IsValid(); });
    return found == m_editions.end() ? nullptr : &*found;
}

const DecoyOfferConfig_ContentEntry* DecoyOfferRewardProvider::SelectBestContent(
    const DecoyOfferConfig_TypeEntry& type) const {
    return OfferContents::SelectBestContent(type.contents, std::mem_fn(&DecoyOfferConfig_ContentEntry::IsValid));
}

bool DecoyOfferRewardProvider::HasContent(std::string_view eventId) const {
    const auto* event = GetEventEntry(eventId);
    return event && std::ranges::any_of(event->offerTypes, [this](const DecoyOfferConfig_TypeEntry& type) {
               return type.IsValid() && SelectBestContent(type);
           });
}

std::vector<GameRewardEntry> DecoyOfferRewardProvider::GetRewards(const DecoyOfferConfig_ContentEntry& content) const {
    return ToGameRewardEntries(content.rewards, "ConvertToGameRewardEntries", Spelling::Exact);
}

std::vector<GameRewardEntry> DecoyOfferRewardProvider::GetPaidRewards(std::string_view productId) const {
    const auto* type = FindActiveOfferType(productId);
    const auto* content = type ? SelectPaidContent(SelectBestContent(*type), type->contents) : nullptr;
    return content ? ToGameRewardEntries(content->rewards, "GiveReward") : std::vector<GameRewardEntry>();
}

std::vector<GameRewardEntry> DecoyOfferRewardProvider::GetPackContent(std::string_view packId,
                                                                      Services::Purchases::ContentId contentId) const {
    const auto* type = FindActiveOfferType(packId);
    if (!type) return {};
    const auto* content = contentId ? FindContent(type->contents, *contentId) : SelectBestContent(*type);
    return content ? GetRewards(*content) : std::vector<GameRewardEntry>();
}

const DecoyOfferConfig_EventEntry* DecoyOfferRewardProvider::GetActiveEdition() const {
    const StoredTime start = Data<Saves::DecoyOfferData>().startTimeOfferShown;
    if (start.IsNever()) return LogAndReturn(nullptr, "{0} GetActiveEvent - offer never shown, no active event", LogTag);
    const auto shown = m_schedule.TryGetShownScheduleItem(start.Utc());
    if (!shown) {
        return LogAndReturn(nullptr, "{0} GetActiveEvent - no schedule item for stored startTime '{1}'", LogTag,
                            ToLogText(start.Utc()));
    }
    return LogAndReturn(GetEventEntry(shown->editionId), "{0} GetActiveEvent - stored startTime '{1}' -> eventId '{2}'",
                        LogTag, ToLogText(start.Utc()), shown->editionId);
}

}
