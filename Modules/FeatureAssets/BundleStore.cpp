/*
 * Keeps downloaded bundles in a folder and opens them from there. Download and Open first check
 * the stored file, and only a missing or damaged one leads to Fetch. Fetch writes to a separate
 * ".part" file, which KeepIfIntact moves to the final path after checking it. File work runs on
 * the worker, and calls for the same path go through m_downloads, so that they can share one
 * download.
 */
#include "Modules/FeatureAssets/BundleStore.h"

#include <stdexcept>

#include "Engine/Crypto/Hash.h"
#include "Engine/Files/Files.h"

namespace Velmora::FeatureAssets {

namespace fs = std::filesystem;
using AssetService::AssetMetadata;
using Engine::Task;
using Engine::Assets::BundleFile;
using Engine::Web::Answer;
using Engine::Web::Outcome;

static constexpr double BundleTimeoutSeconds = 180;
// These come after the first attempt, so one download sends at most 4 requests.
static constexpr int BundleRetryCount = 3;

static std::optional<std::string> ReadIntact(const fs::path& file, const AssetMetadata& bundle) {
    auto bytes = Engine::Files::Read(file);
    if (!bytes) return std::nullopt;
    // A size of 0 or less means that the size is unknown and is not checked. An empty hash is
    // skipped in the same way, so without both, any readable file counts as intact.
    const bool hasSize = bundle.sizeBytes <= 0 || std::ssize(*bytes) == bundle.sizeBytes;
    const bool isIntact = hasSize && (bundle.hash.empty() || Engine::Crypto::Sha256(*bytes) == bundle.hash);
    return isIntact ? std::move(bytes) : std::nullopt;
}

static std::optional<BundleFile> ReadBundle(const fs::path& file, const AssetMetadata& bundle) {
    const auto bytes = ReadIntact(file, bundle);
    if (!bytes) return std::nullopt;
    std::string problem;
    auto opened = BundleFile::Read(std::as_bytes(std::span(*bytes)), problem);
    // Thrown instead of returning nothing, because Open answers an empty result with a download,
    // and the same intact bytes would come back.
    if (!opened) throw std::runtime_error("the bundle " + bundle.key + " cannot be used: " + problem);
    return opened;
}

// Moves a downloaded file to its final path and removes other versions of it.
static bool KeepIfIntact(const fs::path& downloaded, const fs::path& file, const AssetMetadata& bundle) {
    if (!ReadIntact(downloaded, bundle)) {
        Engine::Files::Delete(downloaded);
        return false;
    }
    // The folder belongs to a single key, since FileOf takes the folder name from the key and the
    // file name from the hash. A damaged file at the final path is deleted here, too.
    for (const auto& other : fs::directory_iterator(file.parent_path())) {
        if (other.path() != downloaded) Engine::Files::Delete(other.path());
    }
    Engine::Files::Replace(file, downloaded);
    return true;
}

BundleStore::BundleStore(fs::path folder, Engine::Web::Client& client, Engine::Worker& worker,
                         const Engine::ErrorReporter& errors)
    : m_folder(std::move(folder)), m_client(client), m_worker(worker), m_downloads(errors) {}

fs::path BundleStore::FileOf(const AssetMetadata& bundle) const {
    // The key and the hash come from a server. Both are hashed for the path, so that a key like "../x" cannot lead to
    // another folder.
    return m_folder / Engine::Crypto::Sha256(bundle.key) / Engine::Crypto::Sha256(bundle.hash);
}

Task<> BundleStore::Download(AssetMetadata bundle, Engine::CancellationToken token) {
    const fs::path file = FileOf(bundle);
    // Reads and hashes the whole file, so it runs on the worker. The lambda has its own copies of
    // the path and the metadata.
    if (co_await m_worker.Run([file, bundle] { return ReadIntact(file, bundle).has_value(); })) co_return;
    // The path stands for both key and hash, so two versions of one bundle are separate downloads.
    co_await m_downloads.StartOrJoin(file.string(), [&] { return Fetch(bundle, file); }, std::move(token));
}

Task<BundleFile> BundleStore::Open(AssetMetadata bundle, Engine::CancellationToken token) {
    const auto read = [file = FileOf(bundle), bundle] { return ReadBundle(file, bundle); };
    auto opened = co_await m_worker.Run(read);
    if (!opened) {
        // Download checks the file once more, so a bundle that another call has completed in the
        // meantime is not fetched again.
        co_await Download(bundle, std::move(token));
        opened = co_await m_worker.Run(read);
    }
    if (!opened) throw std::runtime_error("the bundle " + bundle.key + " is damaged after its download");
    co_return *std::move(opened);
}

static FeatureAssetDownloadErrorType ErrorTypeOf(const Answer& answer) {
    switch (answer.outcome) {
        case Outcome::Success:
        // Fetch asks for an error type only if the file was not kept. Success therefore means here
        // that the request worked, but the received file was not intact.
        case Outcome::DataError:
            return FeatureAssetDownloadErrorType::DataCorruption;
        case Outcome::ConnectionError:
            // A connection error after the full 180 seconds counts as no response. One after 2
            // seconds is reported as Server.
            if (answer.seconds >= BundleTimeoutSeconds) return FeatureAssetDownloadErrorType::NoResponse;
            break;
        case Outcome::StatusError:
            break;
    }
    return FeatureAssetDownloadErrorType::Server;
}

Task<> BundleStore::Fetch(AssetMetadata bundle, fs::path file) {
    const fs::path part = file.string() + ".part";
    const std::string address = m_addressRule ? m_addressRule(bundle.path) : bundle.path;
    Engine::Web::Request request{.url = address, .timeoutSeconds = BundleTimeoutSeconds, .saveTo = part};
    if (bundle.sizeBytes > 0) {
        // For a bundle of 1,000,000 bytes, the limit is 1,065,536.
        request.maximumBytes = static_cast<uint64_t>(bundle.sizeBytes) + 64 * 1024;  // room for the HTTP headers
        request.onReceived = [&](uint64_t receivedBytes) {
            const double part = static_cast<double>(receivedBytes) / static_cast<double>(bundle.sizeBytes);
            // The received bytes can exceed the bundle's size within that limit: 1,050,000 of
            // 1,000,000 would give 1.05, which is reported as 1.
            downloadProgressed.Fire(bundle.key, static_cast<float>(std::min(part, 1.0)));
        };
    }
    // The folder must exist before the request saves its file there.
    co_await m_worker.Run([folder = file.parent_path()] { fs::create_directories(folder); });
    Answer answer = co_await m_client.Send(request);
    // Only connection errors are tried again. A status or data error ends the loop at once.
    for (int retry = 0; retry < BundleRetryCount && answer.outcome == Outcome::ConnectionError; ++retry) {
        answer = co_await m_client.Send(request);
    }
    // The downloaded file is examined only after a successful answer.
    const bool isThere = answer.outcome == Outcome::Success &&
                         co_await m_worker.Run([part, file, bundle] { return KeepIfIntact(part, file, bundle); });
    const FeatureAssetDownload report{.isSuccessful = isThere,
                                      .assetKey = bundle.key,
                                      .contentLength = std::max<int64_t>(bundle.sizeBytes, 0),
                                      .downloadedBytes = static_cast<int64_t>(answer.receivedBytes),
                                      .milliseconds = static_cast<int64_t>(answer.seconds * 1000),
                                      .errorType = isThere ? FeatureAssetDownloadErrorType::None : ErrorTypeOf(answer)};
    // Fired once per download and before the throw below, so that listeners also learn of
    // failures.
    downloadFinished.Fire(report);
    if (isThere) co_return;
    throw std::runtime_error("the bundle " + bundle.key + " could not be downloaded: " +
                             (answer.error.empty() ? std::string(Engine::NameOf(report.errorType)) : answer.error));
}

}
