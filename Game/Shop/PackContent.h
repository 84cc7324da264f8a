#pragma once

#include <functional>
#include <span>

#include "Game/Services/Content/Catalogues/RewardAmountText.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Content/Localization/ITimerFormatter.h"

// The rows with icons and amounts that show the contents of a pack.
namespace Game::Shop {

using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardType;

class IShopItemView {
public:
    virtual ~IShopItemView() = default;
    virtual void SetIcon(const std::string& sprite) = 0;
    virtual void SetIconScale(float scale) = 0;
    virtual void SetText(const std::string& text) = 0;
    // Does nothing in views without this animation.
    virtual void PlayBounce(float startDelay) = 0;
};

struct PackContents {
    int32_t coins = 0;
    int32_t boosterHint = 0;
    int32_t boosterUndo = 0;
    int32_t boosterWildJoker = 0;
    int32_t magnetCard = 0;
    int32_t hammerCard = 0;
    bool noAds = false;
    int32_t infiniteLivesDurationSeconds = 0;
};
std::vector<GameRewardEntry> ToRewards(const PackContents& pack);

class SpecialPackViewContentBuilder {
public:
    using NextRow = std::function<IShopItemView&()>;

    // Some features have their own icons. `defaultFeatureId` is used if Build is called without a feature.
    SpecialPackViewContentBuilder(
        const Services::Catalogues::ShopContentItemIconProvider& icons,
        const Services::Localization::ITimerFormatter& formatter, std::string defaultFeatureId = {},
        Services::Catalogues::LargeAmounts largeAmounts = Services::Catalogues::LargeAmounts::Grouped)
        : m_icons(icons), m_formatter(formatter), m_defaultFeatureId(std::move(defaultFeatureId)),
          m_largeAmounts(largeAmounts) {}

    void Build(std::span<const GameRewardEntry> content, const NextRow& nextRow, std::string_view featureId = {}) const {
        BuildExcluding(content, nextRow, {}, featureId);
    }
    void BuildExcluding(std::span<const GameRewardEntry> content, const NextRow& nextRow, RewardType excluded,
                        std::string_view featureId = {}) const;

private:
    const Services::Catalogues::ShopContentItemIconProvider& m_icons;
    const Services::Localization::ITimerFormatter& m_formatter;
    std::string m_defaultFeatureId;
    Services::Catalogues::LargeAmounts m_largeAmounts;
};

}
