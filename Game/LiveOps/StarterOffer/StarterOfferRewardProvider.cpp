#include "Game/LiveOps/StarterOffer/StarterOfferRewardProvider.h"

#include "Game/Services/Content/Catalogues/RewardAmountText.h"
#include "Game/Services/Foundation/Texts/Blank.h"

namespace Game::LiveOps::StarterOffer {

bool StarterOfferRewardProvider::IsValid(const OfferTypeConfig& type) const {
    return std::ranges::any_of(type.contents, [](const auto& content) {
        return std::ranges::any_of(content.rewards, [](const GameRewardEntry& reward) { return reward.amount > 0; });
    });
}

int32_t StarterOfferRewardProvider::GetNextAvailableOfferTypeIndex(int32_t current) const {
    const int32_t next = OfferTypes::GetNextAvailableOfferTypeIndex(current);
    if (next >= 0 || current < 0 || !Config().loopOffers) return next;
    return FindValid(0, std::min(current + 1, static_cast<int32_t>(Types().size())));
}

std::optional<StarterOfferRewardProvider::Showable> StarterOfferRewardProvider::TryGetFirstShowableOffer() const {
    for (int32_t i = 0; i < std::ssize(Types()); ++i) {
        const std::string contentId = GetValidContentIdFor(i);
        if (!contentId.empty()) return Showable{i, contentId};
    }
    return std::nullopt;
}

std::string StarterOfferRewardProvider::GetCurrentProductId() const {
    const auto* type = GetCurrentOfferTypeConfig();
    return type ? type->productId : std::string();
}

std::string StarterOfferRewardProvider::GetCurrentMainRewardId() const {
    const auto* type = GetCurrentOfferTypeConfig();
    return type ? type->mainRewardId : std::string();
}

int32_t StarterOfferRewardProvider::GetCurrentDiscountTag() const {
    const auto* type = GetCurrentOfferTypeConfig();
    return type ? type->discountTag : 0;
}

std::vector<GameRewardEntry> StarterOfferRewardProvider::GetPackContent(std::string_view packId,
                                                                        Services::Purchases::ContentId contentId) const {
    if (contentId) {
        const auto* content = GetContentById(*contentId);
        return content ? content->rewards : std::vector<GameRewardEntry>();
    }
    const auto sells = [&](const OfferTypeConfig* type) {
        return type && Services::Texts::EqualIgnoringCase(Configuration::GetShortProductId(type->productId),
                                                          Configuration::GetShortProductId(packId));
    };
    if (sells(GetCurrentOfferTypeConfig())) {
        if (auto rewards = GetCurrentOfferRewards(); !rewards.empty()) return rewards;
    }
    for (int32_t i = 0; i < std::ssize(Types()); ++i) {
        const auto* type = GetOfferTypeConfig(i);
        if (sells(type)) return SelectPaidContent(SelectBestContent(type->contents), type->contents)->rewards;
    }
    return {};
}

StarterOfferMainReward StarterOfferMainRewardResolver::Resolve(std::span<const GameRewardEntry> rewards) const {
    if (rewards.empty()) return {};
    const std::string id = m_provider.GetCurrentMainRewardId();
    if (const auto type = ParseMainReward(id); type && *type != RewardType::None) {
        const auto reward = Build(rewards, *type);
        if (reward.HasValue()) return reward;
        m_logger.Warning("{0} mainRewardId '{1}' is not present in the offer content, falling back to another reward",
                         LogTag, id);
    }
    auto reward = Build(rewards, RewardType::Coins);
    for (size_t i = 0; i < rewards.size() && !reward.HasValue(); ++i) reward = Build(rewards, rewards[i].type);
    return reward;
}

std::optional<RewardType> StarterOfferMainRewardResolver::ParseMainReward(std::string_view id) const {
    if (Services::Texts::IsBlank(id)) return std::nullopt;
    id.remove_prefix(id.find_first_not_of(" \t\r\n"));
    id.remove_suffix(id.size() - 1 - id.find_last_not_of(" \t\r\n"));
    const bool isNumber = id.find_first_not_of("0123456789+-") == std::string_view::npos;
    const auto type = isNumber ? std::nullopt : Services::Texts::ParseIgnoringCase<RewardType>(id);
    if (!type) {
        m_logger.Warning(
            "{0} Unknown mainRewardId '{1}' in starterOfferConfig, main reward is not highlighted. Expected a {2} name, "
            "e.g. "
            "'{3}'",
            LogTag, id, "RewardType", "Coins");
    }
    return type;
}

StarterOfferMainReward StarterOfferMainRewardResolver::Build(std::span<const GameRewardEntry> rewards,
                                                             RewardType type) const {
    for (const GameRewardEntry& reward : rewards) {
        if (reward.type != type || reward.amount < 1) continue;
        const auto& icons = Get<Services::Catalogues::ShopContentItemIconProvider>();
        const std::string icon = icons.GetIconForFeatureOrDefault(StarterOfferOpsId, type);
        if (icon.empty()) return {};
        return {type, icon,
                Services::Catalogues::GetRewardAmountText(reward, Get<Services::Localization::ITimerFormatter>())};
    }
    return {};
}

}
