#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"

#include <algorithm>

namespace Game::Services::Catalogues {

using Rewards::RewardType;

RECORD_MEMBERS(ShopItemIconData, "Game.Services.Catalogues.ShopItemIconData", itemType, icon, iconNewUi, iconScale,
               tokenIcon)
RECORD_MEMBERS(FeatureShopItemIconsData, "Game.Services.Catalogues.FeatureShopItemIconsData", featureId, icons)
RECORD_MEMBERS(ShopItemsViewStorage, "Game.Services.Catalogues.ShopItemsViewStorage", icons, featureIcons)

Engine::Task<bool> ShopContentItemIconProvider::InitializeAsync(bool useNewUi, Engine::CancellationToken token) {
    m_useNewUi = useNewUi;
    const auto loaded = co_await m_assets.LoadAssetAsync<ShopItemsViewStorage>(
        Velmora::Assets::AddressableAssetReference("ShopItemsViewStorage"), m_memory, std::move(token));
    m_storage = loaded.asset;
    co_return loaded.IsSuccess();
}

static const ShopItemIconData* FindIn(const std::vector<ShopItemIconData>& icons, RewardType type) {
    const auto found = std::ranges::find(icons, type, &ShopItemIconData::itemType);
    return found == icons.end() ? nullptr : &*found;
}

const ShopItemIconData* ShopContentItemIconProvider::Find(RewardType type) const {
    return m_storage ? FindIn(m_storage->icons, type) : nullptr;
}

const ShopItemIconData* ShopContentItemIconProvider::FindForFeature(std::string_view featureId, RewardType type) const {
    if (!m_storage || featureId.empty()) return nullptr;
    const auto feature = std::ranges::find(m_storage->featureIcons, featureId, &FeatureShopItemIconsData::featureId);
    return feature == m_storage->featureIcons.end() ? nullptr : FindIn(feature->icons, type);
}

std::string ShopContentItemIconProvider::GetIcon(RewardType type) const {
    const auto* entry = Find(type);
    if (!entry) return {};
    return m_useNewUi ? entry->iconNewUi : entry->icon;
}

std::string ShopContentItemIconProvider::GetIconForFeatureOrDefault(std::string_view featureId, RewardType type) const {
    const auto* own = FindForFeature(featureId, type);
    return own ? own->icon : GetIcon(type);
}

float ShopContentItemIconProvider::GetIconScale(RewardType type) const {
    const auto* entry = Find(type);
    return entry && entry->iconScale > 0 ? entry->iconScale : 1;
}

float ShopContentItemIconProvider::GetIconScaleForFeatureOrDefault(std::string_view featureId, RewardType type) const {
    const auto* own = FindForFeature(featureId, type);
    return own && own->iconScale > 0 ? own->iconScale : GetIconScale(type);
}

std::string ShopContentItemIconProvider::GetTokenIconForFeatureOrDefault(std::string_view featureId, RewardType type) const {
    const auto* own = FindForFeature(featureId, type);
    if (own && !own->tokenIcon.empty()) return own->tokenIcon;
    const auto* entry = Find(type);
    return entry ? entry->tokenIcon : std::string();
}

}
