#include "Game/LiveOps/BirthdayOffer/BirthdayOfferRewardProvider.h"

#include <algorithm>

#include "Game/LiveOps/Offers/OfferLog.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::LiveOps::BirthdayOffer {

static const BirthdayOfferTypeEntryConfig* FindType(const BirthdayOfferEditionEntryConfig* edition,
                                                    std::string_view productId) {
    if (!edition || productId.empty()) return nullptr;
    const auto found = std::ranges::find(edition->offerTypes, productId, &BirthdayOfferTypeEntryConfig::productId);
    return found == edition->offerTypes.end() ? nullptr : &*found;
}

const BirthdayOfferEditionEntryConfig* BirthdayOfferRewardProvider::GetEditionEntry(std::string_view editionId) const {
    const auto found = std::ranges::find(m_configured, editionId, &BirthdayOfferEditionEntryConfig::id);
    return found == m_configured.end() ? nullptr : &*found;
}

const BirthdayOfferContentEntryConfig* BirthdayOfferRewardProvider::SelectBestContent(
    const BirthdayOfferTypeEntryConfig* type) const {
    return type ? FeaturePart::SelectBestContent(type->contents) : nullptr;
}

const BirthdayOfferTypeEntryConfig* BirthdayOfferRewardProvider::GetOfferType(
    const BirthdayOfferEditionEntryConfig* edition) const {
    if (!edition) return nullptr;
    const auto found = std::ranges::find_if(edition->offerTypes, [&](const auto& type) { return SelectBestContent(&type); });
    return found == edition->offerTypes.end() ? nullptr : &*found;
}

const BirthdayOfferEditionEntryConfig* BirthdayOfferRewardProvider::GetActiveEdition() const {
    const BirthdayOfferEditionState* active = nullptr;
    for (const auto& state : m_editions.Editions()) {
        if (state.startTimeOfferShown.IsNever()) continue;
        const UtcTime start = state.startTimeOfferShown.Utc();
        if (active && start <= active->startTimeOfferShown.Utc()) continue;
        if (m_schedule.TryGetEventWindow(state.editionId.value_or(""), start)) active = &state;
    }
    if (!active) return Answer(nullptr, "{0} GetActiveEdition - no edition with an active schedule window", LogTag);
    return Answer(GetEditionEntry(*active->editionId), "{0} GetActiveEdition - stored startTime '{1}' -> editionId '{2}'",
                  LogTag, ToLogText(active->startTimeOfferShown.Utc()), *active->editionId);
}

const BirthdayOfferEditionEntryConfig* BirthdayOfferRewardProvider::FindEditionForProduct(std::string_view productId) const {
    const auto* active = GetActiveEdition();
    if (FindType(active, productId)) {
        return Answer(active, "{0} FindActiveOfferType - productId '{1}' resolved in active edition '{2}'", LogTag,
                      productId, active->id);
    }
    const auto found =
        std::ranges::find_if(m_configured, [&](const auto& edition) { return FindType(&edition, productId); });
    const auto* edition = found == m_configured.end() ? nullptr : &*found;
    return Answer(edition,
                  "{0} FindActiveOfferType - productId '{1}' NOT in active edition (activeEdition '{2}'), fallback to "
                  "first-match across editions: {3}",
                  LogTag, productId, active ? active->id : "none", edition ? "found" : "null");
}

const BirthdayOfferTypeEntryConfig* BirthdayOfferRewardProvider::FindActiveOfferType(std::string_view productId) const {
    return FindType(FindEditionForProduct(productId), productId);
}

bool BirthdayOfferRewardProvider::HasActiveOfferProduct(std::string_view productId) const {
    const auto* active = GetActiveEdition();
    if (!active) {
        return Answer(false, "{0} HasActiveOfferProduct - productId '{1}' couldn't find active edition", LogTag, productId);
    }
    const bool isSold = FindType(active, productId) != nullptr;
    return Answer(isSold, "{0} HasActiveOfferProduct - productId '{1}' has in active edition '{2}' {3}", LogTag, productId,
                  active->id, isSold);
}

std::string BirthdayOfferRewardProvider::FindEditionIdForProduct(std::string_view productId) const {
    const auto* edition = FindEditionForProduct(productId);
    return edition ? edition->id : std::string();
}

std::vector<GameRewardEntry> BirthdayOfferRewardProvider::GetPackContent(std::string_view packId,
                                                                         ContentId contentId) const {
    const auto* type = FindActiveOfferType(packId);
    const auto* content = type ? SelectPaidContent(SelectBestContent(type), type->contents) : nullptr;
    if (type && contentId) {
        const auto found = std::ranges::find_if(type->contents, [&](const auto& candidate) {
            return !candidate.contentId.empty() && Services::Texts::EqualIgnoringCase(candidate.contentId, *contentId);
        });
        content = found == type->contents.end() ? nullptr : &*found;
    }
    return content ? ToGameRewardEntries(content->rewards) : std::vector<GameRewardEntry>();
}

std::vector<GameRewardEntry> BirthdayOfferRewardProvider::ToGameRewardEntries(
    const std::vector<Configuration::NamedReward>& rewards) const {
    std::vector<GameRewardEntry> entries;
    for (const auto& reward : rewards) {
        if (reward.amount <= 0) continue;
        if (const auto type = reward.Type()) {
            entries.push_back({*type, reward.amount});
        } else {
            m_logger.Warning("{0} ToGameRewardEntries - unknown reward type '{1}', skipped", LogTag, reward.type);
        }
    }
    return entries;
}

}
