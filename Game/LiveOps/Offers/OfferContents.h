#pragma once

#include <algorithm>

#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Conditions/ConditionsChecker.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::LiveOps::inline Offers {

using Services::Rewards::GameRewardEntry;

// Base of the classes that define the contents of an offer's products. The configuration contains several contents for
// each product, with an id, a priority, conditions and rewards. Register the derived class as IPackContentSearcher.
class OfferContents : public Services::Purchases::IPackContentSearcher, protected FeaturePart {
protected:
    using FeaturePart::FeaturePart;

    template <class Content, class IsValid>
    const Content* SelectBestContent(const std::vector<Content>& contents, IsValid isValid) const {
        const auto& conditions = Get<Services::Conditions::ConditionsChecker>();
        const Content* best = nullptr;
        for (const Content& content : contents) {
            const int32_t bar = best ? best->priority : INT32_MIN;
            if (content.priority > bar && isValid(content) && conditions.Matches(content.conditions)) best = &content;
        }
        return best;
    }
    template <class Content>
    const Content* SelectBestContent(const std::vector<Content>& contents) const {
        return SelectBestContent(contents, [](const Content&) { return true; });
    }

    // The content to give after the product was paid for: `best` if it has rewards, and otherwise the first content
    // with rewards.
    template <class Content>
    static const Content* SelectPaidContent(const Content* best, const std::vector<Content>& contents) {
        const auto hasRewards = [](const Content& content) {
            return std::ranges::any_of(content.rewards, [](const auto& reward) { return reward.amount > 0; });
        };
        if (best && hasRewards(*best)) return best;
        const auto first = std::ranges::find_if(contents, hasRewards);
        return first == contents.end() ? nullptr : &*first;
    }

    template <class Content>
    static const Content* FindContent(const std::vector<Content>& contents, std::string_view contentId) {
        const auto found = std::ranges::find_if(contents, [&](const Content& content) {
            return !contentId.empty() && Services::Texts::EqualIgnoringCase(content.contentId, contentId);
        });
        return found == contents.end() ? nullptr : &*found;
    }
};

}
