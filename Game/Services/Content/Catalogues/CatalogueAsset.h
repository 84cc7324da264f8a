#pragma once

#include <stdexcept>

#include "Modules/Assets/AssetsLoaderService.h"

namespace Game::Services::Catalogues {

// A catalogue that is loaded on first use and kept as long as its memory context.
template <class T>
class CatalogueAsset {
public:
    CatalogueAsset(Velmora::Assets::AssetsLoaderService& assets, Velmora::Memory::MemoryContext memory, std::string address)
        : m_assets(assets), m_memory(std::move(memory)), m_address(std::move(address)) {}

    // Throws std::runtime_error with `message` if the catalogue cannot be loaded. Later calls throw as well, without
    // another attempt to load it.
    Engine::Task<const T*> Get(std::string message, Engine::CancellationToken token = {}) {
        if (!m_isLoaded) {
            const auto loaded =
                co_await m_assets.LoadAssetAsync<T>(Velmora::Assets::AddressableAssetReference(m_address), m_memory);
            m_asset = loaded.asset;
            m_isLoaded = true;
        }
        token.ThrowIfCancelled();
        if (!m_asset) throw std::runtime_error(message);
        co_return m_asset;
    }

private:
    Velmora::Assets::AssetsLoaderService& m_assets;
    const Velmora::Memory::MemoryContext m_memory;
    const std::string m_address;
    const T* m_asset = nullptr;
    bool m_isLoaded = false;
};

}
