#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Services::Catalogues {

struct ShopItemIconData {
    Rewards::RewardType itemType{};
    std::string icon;
    std::string iconNewUi;
    float iconScale = 1;
    std::string tokenIcon;  // picture that flies to the player's balance after a purchase
    RECORD(ShopItemIconData);
};

struct FeatureShopItemIconsData {
    std::string featureId;
    std::vector<ShopItemIconData> icons;
    RECORD(FeatureShopItemIconsData);
};

struct ShopItemsViewStorage {
    std::vector<ShopItemIconData> icons;
    std::vector<FeatureShopItemIconsData> featureIcons;
    RECORD(ShopItemsViewStorage);
};

// Provides the names of the reward pictures in the shop. A name is empty if the reward has no picture.
class ShopContentItemIconProvider {
public:
    ShopContentItemIconProvider(Velmora::Assets::AssetsLoaderService& assets, const Velmora::Memory::MemoryContextRoot& root)
        : m_assets(assets), m_memory(root.MemoryContext().CreateChildContextSource()) {}

    // Returns false if the catalogue cannot be loaded.
    Engine::Task<bool> InitializeAsync(bool useNewUi, Engine::CancellationToken token = {});

    std::string GetIcon(Rewards::RewardType type) const;
    // Returns the feature's own picture, which is the same in both UI variants. If there is none, returns the general
    // picture.
    std::string GetIconForFeatureOrDefault(std::string_view featureId, Rewards::RewardType type) const;
    float GetIconScale(Rewards::RewardType type) const;
    float GetIconScaleForFeatureOrDefault(std::string_view featureId, Rewards::RewardType type) const;
    std::string GetTokenIconForFeatureOrDefault(std::string_view featureId, Rewards::RewardType type) const;

private:
    const ShopItemIconData* Find(Rewards::RewardType type) const;
    const ShopItemIconData* FindForFeature(std::string_view featureId, Rewards::RewardType type) const;

    Velmora::Assets::AssetsLoaderService& m_assets;
    Velmora::Memory::MemoryContextSource m_memory;
    const ShopItemsViewStorage* m_storage = nullptr;
    bool m_useNewUi = false;
};

}
