#include "Game/Services/Content/Localization/RemoteFontsService.h"

#include "Engine/Tasks/Together.h"

namespace Game::Services::Localization {

using Engine::CancellationToken;
using Engine::Task;
using Velmora::Assets::AddressableAssetReference;

static constexpr const char* FontsConfigKey = "FontsConfig";
static constexpr double MaxLoadingSeconds = 360;

RemoteFontsService::RemoteFontsService(Velmora::Assets::AssetsLoaderService& assets,
                                       const Velmora::Memory::MemoryContextRoot& memory, Engine::TextStyles& styles,
                                       Velmora::Assets::IAssetDownloadAnalytics& analytics, Engine::Frame& frame,
                                       Velmora::Logging::ILogger& logger)
    : m_assets(assets), m_memory(memory), m_styles(styles), m_analytics(analytics), m_frame(frame), m_logger(logger) {}

Task<const FontsConfig*> RemoteFontsService::Config(CancellationToken token) {
    if (!m_config) {
        const auto loaded = co_await m_assets.LoadAssetAsync<FontsConfig>(AddressableAssetReference(FontsConfigKey),
                                                                          m_memory.MemoryContext(), token);
        if (!loaded.IsSuccess()) m_logger.Error("[RemoteFonts] Failed to load FontsConfig");
        m_config = loaded.asset;
    }
    co_return m_config;
}

Task<> RemoteFontsService::EnsureLoadedAsync(CancellationToken token) {
    const FontsConfig* config = co_await Config(token);
    if (!config) co_return;
    for (const FontFamily& family : config->rootFonts) {
        for (const std::string& font : {family.regular, family.medium, family.bold, family.semiBold}) {
            if (!font.empty()) m_styles.Font(font);
        }
    }
}

Task<bool> RemoteFontsService::CheckFontIsRemote(std::string locale, CancellationToken token) {
    const FontsConfig* config = co_await Config(token);
    co_return config && config->IsFontBundleRemote(locale);
}

Task<bool> RemoteFontsService::TryApplyRemoteFont(std::string locale, CancellationToken token,
                                                  Velmora::Assets::Progress progress) {
    const FontsConfig* config = co_await Config(token);
    if (!config) co_return false;
    if (!config->IsFontBundleRemote(locale)) co_return true;

    const std::string key = config->GetRemoteFontSettingsName(locale);
    const double begin = m_frame.Time(Engine::TimeKind::Real);
    auto loading = m_assets.LoadAssetAsync<FontFamilySettings>(AddressableAssetReference(key), m_memory.MemoryContext(),
                                                               token, std::move(progress));
    auto timeOut = [](Engine::Frame& frame) -> Task<> { co_await frame.Seconds(MaxLoadingSeconds); }(m_frame);
    const bool isTimeOut = co_await Engine::FirstOf(loading, timeOut) == 1;
    const FontFamilySettings* remote = isTimeOut ? nullptr : loading.Take().asset;

    // The font may have been read from the disk, so the event contains no number of downloaded bytes.
    const double seconds = m_frame.Time(Engine::TimeKind::Real) - begin;
    m_analytics.SendAssetDownloadEvent({.isSuccessful = remote != nullptr,
                                        .assetKey = key,
                                        .milliseconds = static_cast<uint64_t>(std::max(0.0, seconds * 1000)),
                                        .errorType = isTimeOut ? "IsTimeout" : ""});
    if (isTimeOut) m_logger.Error("[RemoteFonts] Cancelled to load " + key + " by timeout");
    if (!isTimeOut && !remote) m_logger.Error("[RemoteFonts] Failed to load " + key);
    if (!remote) co_return false;
    for (const FontFamily& root : config->rootFonts) AddFallbacks(root, remote->family);
    co_return true;
}

void RemoteFontsService::AddFallbacks(const FontFamily& root, const FontFamily& remote) {
    static constexpr std::string FontFamily::* Weights[] = {&FontFamily::regular, &FontFamily::medium, &FontFamily::bold,
                                                            &FontFamily::semiBold};
    for (const auto weight : Weights) {
        const auto style = static_cast<size_t>(root.fallbackStyleOverride);
        if (style > std::size(Weights)) return;
        const std::string& fallback = remote.*(style == 0 ? weight : Weights[style - 1]);
        if (!(root.*weight).empty() && !fallback.empty()) m_styles.Font(root.*weight).AddFallback(m_styles.Font(fallback));
    }
}

}
