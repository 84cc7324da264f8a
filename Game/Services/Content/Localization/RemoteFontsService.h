#pragma once

#include "Engine/Text/TextStyles.h"
#include "Game/Services/Content/Localization/FontsConfig.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Assets/IAssetDownloadAnalytics.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Services::Localization {

class IRemoteFontsService {
public:
    virtual ~IRemoteFontsService() = default;

    // Loads the fonts that every language needs.
    virtual Engine::Task<> EnsureLoadedAsync(Engine::CancellationToken token = {}) = 0;
    // Returns whether the language needs a font that is only downloaded on demand.
    virtual Engine::Task<bool> CheckFontIsRemote(std::string locale, Engine::CancellationToken token = {}) = 0;
    // Loads the font for the language, so that all texts can show its characters.
    virtual Engine::Task<bool> TryApplyRemoteFont(std::string locale, Engine::CancellationToken token = {},
                                                  Velmora::Assets::Progress progress = {}) = 0;
};

// Adds the font for a language to the standard fonts of the game, as a fallback. It stays loaded until the game ends.
class RemoteFontsService : public IRemoteFontsService {
public:
    RemoteFontsService(Velmora::Assets::AssetsLoaderService& assets, const Velmora::Memory::MemoryContextRoot& memory,
                       Engine::TextStyles& styles, Velmora::Assets::IAssetDownloadAnalytics& analytics, Engine::Frame& frame,
                       Velmora::Logging::ILogger& logger);

    Engine::Task<> EnsureLoadedAsync(Engine::CancellationToken token = {}) override;
    Engine::Task<bool> CheckFontIsRemote(std::string locale, Engine::CancellationToken token = {}) override;
    Engine::Task<bool> TryApplyRemoteFont(std::string locale, Engine::CancellationToken token = {},
                                          Velmora::Assets::Progress progress = {}) override;

private:
    Engine::Task<const FontsConfig*> Config(Engine::CancellationToken token);
    void AddFallbacks(const FontFamily& root, const FontFamily& remote);

    Velmora::Assets::AssetsLoaderService& m_assets;
    const Velmora::Memory::MemoryContextRoot& m_memory;
    Engine::TextStyles& m_styles;
    Velmora::Assets::IAssetDownloadAnalytics& m_analytics;
    Engine::Frame& m_frame;
    Velmora::Logging::ILogger& m_logger;
    const FontsConfig* m_config = nullptr;
};

}
