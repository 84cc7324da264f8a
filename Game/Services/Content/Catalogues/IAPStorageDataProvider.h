#pragma once

#include <span>
#include <string_view>

#include "Game/Services/Content/Catalogues/Products.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Services::Catalogues {

// Knows the products of the store. Before it is initialized, or if its catalogues cannot be loaded, it knows nothing.
class IAPStorageDataProvider {
public:
    IAPStorageDataProvider(Velmora::Assets::AssetsLoaderService& assets, const Velmora::Memory::MemoryContextRoot& root)
        : m_assets(assets), m_root(root) {}

    Engine::Task<> Initialize();

    // The product that configuration calls by a short name, or that name if there is none.
    std::string GetIdByConfigId(std::string_view packId) const;
    // The name of a picture, empty if there is none.
    std::string GetCoinsPackSprite(std::string_view iconId, bool useNewUi) const;
    // Null if there is no such product.
    const IAPItem* GetItem(std::string_view productId) const;
    std::span<const IAPItem> GetItems() const;

private:
    Velmora::Assets::AssetsLoaderService& m_assets;
    const Velmora::Memory::MemoryContextRoot& m_root;
    Velmora::Memory::MemoryContextSource m_memory;
    const IAPProductsStorage* m_products = nullptr;
    const IAPProductsResourcesStorage* m_resources = nullptr;
};

}
