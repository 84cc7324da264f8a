#include "Modules/AssetService/AssetServiceClient.h"

#include <algorithm>

#include "Engine/Records/RecordJson.h"

namespace Velmora::AssetService {

using Engine::Task;

static constexpr const char* GetRoute = "api/assets/v2/get";
static constexpr std::string_view PublicAssetRoute = "quillbrook/v2";
static constexpr uint16_t CacheDataVersion = 1;

RECORD_MEMBERS(AssetMetadata, "Velmora.AssetService.AssetMetadata", custom, hash, key, path, sizeBytes, version)

namespace {

struct AssetKeyVersion {
    std::string key;
    int32_t version = 0;
    RECORD(AssetKeyVersion);
};
RECORD_MEMBERS(AssetKeyVersion, "Velmora.AssetService.AssetKeyVersion", key, version)

struct AssetGetRequestContent : Http::AuthorizedRequest {
    std::string platform;
    std::vector<AssetKeyVersion> assets;
    RECORD(AssetGetRequestContent);
};
RECORD_MEMBERS_OF(AssetGetRequestContent, Http::AuthorizedRequest, "Velmora.AssetService.AssetGetRequestContent", platform,
                  assets)

struct AssetGetError {
    std::string key;
    std::string code;
    RECORD(AssetGetError);
};
RECORD_MEMBERS(AssetGetError, "Velmora.AssetService.AssetGetError", key, code)

struct AssetGetResponse {
    std::vector<AssetMetadata> assets;
    std::vector<AssetGetError> errors;
    RECORD(AssetGetResponse);
};
RECORD_MEMBERS(AssetGetResponse, "Velmora.AssetService.AssetGetResponse", assets, errors)

// If `errors` doesn't mention a missing asset, the response code decides: 200 means that the answer is incomplete, any
// other code means that the asset doesn't exist.
AssetErrorCode WhyMissing(const std::string& key, const AssetGetResponse& answer, int64_t responseCode) {
    const auto error = std::ranges::find(answer.errors, key, &AssetGetError::key);
    const bool isNotFound = error == answer.errors.end() ? responseCode != 200 : error->code == "not_found";
    return isNotFound ? AssetErrorCode::NotFound : AssetErrorCode::NetworkError;
}

}

AssetServiceClient::AssetServiceClient(AssetServiceClientConfig config, ImmutableFileCache& cache,
                                       Http::AuthorizedHttpRequestService& http,
                                       const Http::AuthorizedRequestBuilder& builder, const User::UserService& user,
                                       const Platform::Device& device, Engine::Frame& frame, Logging::ILogger& logger)
    : m_config(std::move(config)), m_cache(cache), m_http(http), m_builder(builder), m_user(user), m_device(device),
      m_frame(frame), m_logger(logger), m_batches(frame.Errors()) {}

void AssetServiceClient::Initialize(std::string baseCdnUrl) {
    m_baseCdnUrl = std::move(baseCdnUrl);
    m_cache.Initialize(m_config.cacheDirectory, CacheDataVersion,
                       m_frame.Clock().UtcNow() - std::chrono::days(m_config.cacheInvalidationDays));
}

CacheKey128 AssetServiceClient::CacheKeyOf(const std::string& key) const {
    return CacheKey128::Of(m_config.platform + "/" + key + "/" + std::to_string(m_config.version));
}

Task<AssetMetadataResult> AssetServiceClient::GetAsync(std::string key, Engine::CancellationToken token) {
    if (key.empty()) {
        m_logger.Error("{0} GetAsync key is null/empty", LogTag);
        co_return AssetMetadataResult();
    }
    if (auto cached = co_await ReadCache(key)) co_return Found(*std::move(cached), AssetResponseSource::Cache);
    try {
        co_return co_await Ask(key).Wait(std::move(token));
    } catch (const Engine::Cancelled&) {
        co_return AssetMetadataResult{AssetErrorCode::Canceled, AssetResponseSource::None, std::nullopt};
    }
}

Task<std::optional<AssetMetadata>> AssetServiceClient::ReadCache(std::string key) {
    const auto json = co_await m_cache.Get(CacheKeyOf(key));
    if (!json) co_return std::nullopt;
    std::optional<AssetMetadata> asset(std::in_place);
    if (const auto fault = Engine::OverwriteFromJson(*asset, *json)) {
        m_logger.Error("{0} Cache deserialization failed for key '{1}'. {2}", LogTag, key, *fault);
        asset.reset();
    }
    co_return asset;
}

Engine::TaskSource<AssetMetadataResult> AssetServiceClient::Ask(const std::string& key) {
    const bool isFirst = m_pendingRequests.empty();
    const auto answer = m_pendingRequests.try_emplace(key).first->second;
    if (isFirst) m_batches.Run(RunBatch());
    return answer;
}

Task<> AssetServiceClient::RunBatch() {
    co_await m_frame.Next(Engine::FramePhase::PostLateUpdate);
    Batch batch = std::exchange(m_pendingRequests, {});
    try {
        co_await ProcessBatch(batch);
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Batch scheduling failed.", LogTag);
        for (auto& [key, answer] : batch) {
            answer.SetValue(AssetMetadataResult{AssetErrorCode::NetworkError, AssetResponseSource::Server, std::nullopt});
        }
    }
}

Task<> AssetServiceClient::ProcessBatch(Batch& batch) {
    const auto failAll = [&](AssetErrorCode code) {
        for (auto& [key, answer] : batch)
            answer.SetValue(AssetMetadataResult{code, AssetResponseSource::Server, std::nullopt});
    };
    if (!m_device.IsOnline()) co_return failAll(AssetErrorCode::NetworkError);
    if (!m_user.IsAuthorized()) {
        m_logger.Error("{0} Failed to get access token", LogTag);
        co_return failAll(AssetErrorCode::NotAuthorized);
    }

    AssetGetRequestContent content;
    content.platform = m_config.platform;
    for (const auto& [key, answer] : batch) content.assets.push_back({key, m_config.version});
    const auto response = co_await m_http.Request<AssetGetResponse>(
        [&] { return m_builder.Build({.accessToken = m_user.AccessToken(), .route = GetRoute, .content = content}); });
    if (response.errorType == Http::ErrorType::RequestCanceled) co_return failAll(AssetErrorCode::Canceled);
    if (!response.IsSuccess()) co_return failAll(AssetErrorCode::NetworkError);

    const AssetGetResponse found = response.response.value_or(AssetGetResponse());
    for (auto& [key, answer] : batch) {
        const auto asset = std::ranges::find(found.assets, key, &AssetMetadata::key);
        if (asset == found.assets.end()) {
            const AssetErrorCode code = WhyMissing(key, found, response.responseCode);
            answer.SetValue(AssetMetadataResult{code, AssetResponseSource::Server, std::nullopt});
            continue;
        }
        co_await m_cache.Set(CacheKeyOf(key), Engine::ToJson(*asset));
        answer.SetValue(Found(*asset, AssetResponseSource::Server));
    }
}

AssetMetadataResult AssetServiceClient::Found(AssetMetadata asset, AssetResponseSource source) const {
    asset.path = BuildPublicAssetUrl(m_baseCdnUrl, asset.path);
    return {{}, source, std::move(asset)};
}

std::string AssetServiceClient::BuildPublicAssetUrl(std::string_view baseCdnUrl, std::string_view relativeAssetPath) {
    if (baseCdnUrl.find_first_not_of(" \t\r\n") == std::string_view::npos) return std::string(relativeAssetPath);
    while (baseCdnUrl.ends_with('/')) baseCdnUrl.remove_suffix(1);
    while (relativeAssetPath.starts_with('/')) relativeAssetPath.remove_prefix(1);
    std::string url = std::string(baseCdnUrl) + "/" + std::string(PublicAssetRoute);
    if (!relativeAssetPath.empty()) url += "/" + std::string(relativeAssetPath);
    return url;
}

}
