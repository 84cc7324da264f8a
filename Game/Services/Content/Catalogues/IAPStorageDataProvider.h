#pragma once

#include <span>
#include <string_view>

#include "Game/Services/Content/Catalogues/Products.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Services::Catalogues {

// The products of the store. The list is empty before Initialize has ended, and if the catalogues cannot be loaded.
class IAPStorageDataProvider {
public:
    IAPStorageDataProvider(Velmora::Assets::AssetsLoaderService& assets, const Velmora::Memory::MemoryContextRoot& root)
        : m_assets(assets), m_root(root) {}

    Engine::Task<> Initialize();

    // Returns the id of the product that has this short name in the configuration. Returns `packId` itself if there is
    // no such product.
    std::string GetIdByConfigId(std::string_view packId) const;
    // Returns the name of the picture, or an empty text if there is none.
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
