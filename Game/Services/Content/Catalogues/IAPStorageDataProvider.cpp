#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"

#include <algorithm>

namespace Game::Services::Catalogues {

using Velmora::Assets::AddressableAssetReference;

Engine::Task<> IAPStorageDataProvider::Initialize() {
    auto memory = m_root.MemoryContext().CreateChildContextSource();
    auto products = m_assets.LoadAssetAsync<IAPProductsStorage>(AddressableAssetReference("IAPProductsStorage"), memory);
    auto resources = m_assets.LoadAssetAsync<IAPProductsResourcesStorage>(
        AddressableAssetReference("IAPProductsResourcesStorage"), memory);
    m_products = (co_await products).asset;
    m_resources = (co_await resources).asset;
    m_memory = std::move(memory);
}

std::span<const IAPItem> IAPStorageDataProvider::GetItems() const {
    return m_products ? std::span(m_products->items) : std::span<const IAPItem>();
}

const IAPItem* IAPStorageDataProvider::GetItem(std::string_view productId) const {
    const auto items = GetItems();
    const auto found = std::ranges::find(items, productId, &IAPItem::productId);
    return found == items.end() ? nullptr : &*found;
}

std::string IAPStorageDataProvider::GetIdByConfigId(std::string_view packId) const {
    if (packId.empty()) return {};
    const auto items = GetItems();
    const auto found = std::ranges::find(items, packId, &IAPItem::ShortProductId);
    return found == items.end() ? std::string(packId) : found->productId;
}

std::string IAPStorageDataProvider::GetCoinsPackSprite(std::string_view iconId, bool useNewUi) const {
    if (!m_resources) return {};
    const auto found = std::ranges::find(m_resources->resources, iconId, &CoinsPackResourceData::iconId);
    if (found == m_resources->resources.end()) return {};
    return useNewUi && !found->spriteNewUi.empty() ? found->spriteNewUi : found->sprite;
}

}
