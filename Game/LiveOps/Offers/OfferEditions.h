#pragma once

#include "Game/LiveOps/Offers/OfferContents.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::LiveOps::inline Offers {

// The names of an offer and its editions in log lines.
struct EditionNames {
    std::string_view logTag;         // "[decoy_offer]"
    std::string_view edition;        // "event"
    std::string_view activeEdition;  // "activeEvent"
};

// The products of an offer with editions. An edition is on sale on certain dates and has a list of products with their
// contents. The active edition is the one that the player saw last. It stays active after its sale has ended, because
// an order may arrive late. `EditionId` and `ProductId` are the members that contain the ids.
template <class Edition, auto EditionId, auto ProductId>
class OfferEditions : public OfferContents {
public:
    using OfferType = typename decltype(Edition::offerTypes)::value_type;

    // Searches the active edition first, then all others.
    const OfferType* FindActiveOfferType(std::string_view productId) const {
        return FindOfferType(FindEditionForProduct(productId), productId);
    }
    bool HasActiveOfferProduct(std::string_view productId) const {
        const Edition* active = GetActiveEdition();
        if (!active) {
            return LogAndReturn(false, "{0} HasActiveOfferProduct - productId '{1}' couldn't find active {2}",
                                m_names.logTag, productId, m_names.edition);
        }
        const bool isSold = FindOfferType(active, productId) != nullptr;
        return LogAndReturn(isSold, "{0} HasActiveOfferProduct - productId '{1}' has in active {2} '{3}' {4}",
                            m_names.logTag, productId, m_names.edition, active->*EditionId, isSold);
    }
    bool IsValidFor(std::string_view packId) const override { return FindActiveOfferType(packId) != nullptr; }

protected:
    OfferEditions(Engine::Container& services, const std::vector<Edition>& editions, const EditionNames& names)
        : OfferContents(services), m_editions(editions), m_names(names) {}

    // The edition that the player saw last. Null if there was none.
    virtual const Edition* GetActiveEdition() const = 0;

    const Edition* FindEditionForProduct(std::string_view productId) const {
        const Edition* active = GetActiveEdition();
        if (FindOfferType(active, productId)) {
            return LogAndReturn(active, "{0} FindActiveOfferType - productId '{1}' resolved in active {2} '{3}'",
                                m_names.logTag, productId, m_names.edition, active->*EditionId);
        }
        const auto found =
            std::ranges::find_if(m_editions, [&](const Edition& edition) { return FindOfferType(&edition, productId); });
        const Edition* edition = found == m_editions.end() ? nullptr : &*found;
        return LogAndReturn(
            edition,
            "{0} FindActiveOfferType - productId '{1}' NOT in active {2} ({3} '{4}'), fallback to first-match "
            "across {2}s: {5}",
            m_names.logTag, productId, m_names.edition, m_names.activeEdition, active ? active->*EditionId : "none",
            edition ? "found" : "null");
    }

    enum class Spelling : uint8_t { AnyCase, Exact };
    std::vector<GameRewardEntry> ToGameRewardEntries(const std::vector<Configuration::NamedReward>& rewards,
                                                     std::string_view caller, Spelling spelling = Spelling::AnyCase) const {
        std::vector<GameRewardEntry> entries;
        for (const auto& reward : rewards) {
            if (reward.amount <= 0) continue;
            const auto type = reward.Type();
            if (type && (spelling == Spelling::AnyCase || Engine::NameOf(*type) == reward.type)) {
                entries.push_back({*type, reward.amount});
            } else {
                m_logger.Warning("{0} {1} - unknown reward type '{2}', skipped", m_names.logTag, caller, reward.type);
            }
        }
        return entries;
    }

    const std::vector<Edition>& m_editions;

private:
    static const OfferType* FindOfferType(const Edition* edition, std::string_view productId) {
        if (!edition || productId.empty()) return nullptr;
        const auto found = std::ranges::find(edition->offerTypes, productId, ProductId);
        return found == edition->offerTypes.end() ? nullptr : &*found;
    }

    const EditionNames m_names;
};

}
