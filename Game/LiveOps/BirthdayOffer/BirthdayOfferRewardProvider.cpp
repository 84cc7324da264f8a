#include "Game/LiveOps/BirthdayOffer/BirthdayOfferRewardProvider.h"

#include "Game/LiveOps/Offers/OfferLog.h"

namespace Game::LiveOps::BirthdayOffer {

BirthdayOfferRewardProvider::BirthdayOfferRewardProvider(Engine::Container& services)
    : OfferEditions(services, services.Get<Configuration::BirthdayOfferConfig>().editions,
                    {.logTag = LogTag, .edition = "edition", .activeEdition = "activeEdition"}) {}

const BirthdayOfferEditionEntryConfig* BirthdayOfferRewardProvider::GetEditionEntry(std::string_view editionId) const {
    const auto found = std::ranges::find(m_editions, editionId, &BirthdayOfferEditionEntryConfig::id);
    return found == m_editions.end() ? nullptr : &*found;
}

const BirthdayOfferContentEntryConfig* BirthdayOfferRewardProvider::SelectBestContent(
    const BirthdayOfferTypeEntryConfig* type) const {
    return type ? OfferContents::SelectBestContent(type->contents) : nullptr;
}

const BirthdayOfferTypeEntryConfig* BirthdayOfferRewardProvider::GetOfferType(
    const BirthdayOfferEditionEntryConfig* edition) const {
    if (!edition) return nullptr;
    const auto found = std::ranges::find_if(edition->offerTypes, [&](const auto& type) { return SelectBestContent(&type); });
    return found == edition->offerTypes.end() ? nullptr : &*found;
}

std::string BirthdayOfferRewardProvider::FindEditionIdForProduct(std::string_view productId) const {
    const auto* edition = FindEditionForProduct(productId);
    return edition ? edition->id : std::string();
}

std::vector<GameRewardEntry> BirthdayOfferRewardProvider::GetPackContent(std::string_view packId,
                                                                         ContentId contentId) const {
    const auto* type = FindActiveOfferType(packId);
    if (!type) return {};
    const auto* content =
        contentId ? FindContent(type->contents, *contentId) : SelectPaidContent(SelectBestContent(type), type->contents);
    return content ? GetRewards(*content) : std::vector<GameRewardEntry>();
}

const BirthdayOfferEditionEntryConfig* BirthdayOfferRewardProvider::GetActiveEdition() const {
    const BirthdayOfferEditionState* active = nullptr;
    for (const auto& state : m_states.Editions()) {
        if (state.startTimeOfferShown.IsNever()) continue;
        const UtcTime start = state.startTimeOfferShown.Utc();
        if (active && start <= active->startTimeOfferShown.Utc()) continue;
        if (m_schedule.TryGetEventWindow(state.editionId.value_or(""), start)) active = &state;
    }
    if (!active) return LogAndReturn(nullptr, "{0} GetActiveEdition - no edition with an active schedule window", LogTag);
    return LogAndReturn(GetEditionEntry(*active->editionId),
                        "{0} GetActiveEdition - stored startTime '{1}' -> editionId '{2}'", LogTag,
                        ToLogText(active->startTimeOfferShown.Utc()), *active->editionId);
}

}
