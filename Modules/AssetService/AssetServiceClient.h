#pragma once

#include "Modules/AssetService/ImmutableFileCache.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"
#include "Platform/Device/Device.h"

namespace Velmora::AssetService {

struct AssetServiceClientConfig {
    std::filesystem::path cacheDirectory;
    int32_t cacheInvalidationDays = 30;
    // The backend has separate assets for each platform and version.
    std::string platform = "android";
    int32_t version = 1;
};

struct AssetMetadata {
    std::string custom;
    std::string hash;  // SHA-256 of the file; empty if unknown
    std::string key;
    std::string path;  // relative in the backend's answer; AssetServiceClient returns a complete URL
    int64_t sizeBytes = 0;
    int32_t version = 0;
    RECORD(AssetMetadata);
};

enum class AssetErrorCode : int32_t { NotFound, NetworkError, Canceled, NotAuthorized };
ENUM_NAMES(AssetErrorCode, NotFound, NetworkError, Canceled, NotAuthorized)

enum class AssetResponseSource : int32_t { None, Cache, Server };

struct AssetMetadataResult {
    AssetErrorCode errorCode = AssetErrorCode::NotFound;
    AssetResponseSource source = AssetResponseSource::None;
    std::optional<AssetMetadata> value;

    bool IsSuccess() const { return value.has_value(); }
};

// Asks the backend for the URL of a downloadable file, by the file's key. All requests of a frame are sent as one.
class AssetServiceClient {
public:
    AssetServiceClient(AssetServiceClientConfig config, ImmutableFileCache& cache, Http::AuthorizedHttpRequestService& http,
                       const Http::AuthorizedRequestBuilder& builder, const User::UserService& user,
                       const Platform::Device& device, Engine::Frame& frame, Logging::ILogger& logger);

    void Initialize(std::string baseCdnUrl);
    Engine::Task<AssetMetadataResult> GetAsync(std::string key, Engine::CancellationToken token = {});
    static std::string BuildPublicAssetUrl(std::string_view baseCdnUrl, std::string_view relativeAssetPath);

private:
    static constexpr std::string_view LogTag = "[AssetServiceClient]";

    using Batch = std::map<std::string, Engine::TaskSource<AssetMetadataResult>>;

    CacheKey128 CacheKeyOf(const std::string& key) const;
    Engine::Task<std::optional<AssetMetadata>> ReadCache(std::string key);
    Engine::TaskSource<AssetMetadataResult> Ask(const std::string& key);
    Engine::Task<> RunBatch();
    Engine::Task<> ProcessBatch(Batch& batch);
    AssetMetadataResult Found(AssetMetadata asset, AssetResponseSource source) const;

    const AssetServiceClientConfig m_config;
    ImmutableFileCache& m_cache;
    Http::AuthorizedHttpRequestService& m_http;
    const Http::AuthorizedRequestBuilder& m_builder;
    const User::UserService& m_user;
    const Platform::Device& m_device;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;

    std::string m_baseCdnUrl;
    Batch m_pendingRequests;
    Engine::TaskScope m_batches;
};

}
