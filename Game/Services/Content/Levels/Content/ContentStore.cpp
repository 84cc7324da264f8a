#include "Game/Services/Content/Levels/Content/ContentStore.h"

#include <algorithm>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Files/Files.h"
#include "Game/Services/Foundation/Texts/Blank.h"

namespace Game::Services::Levels::Content {

using Engine::Task;

static constexpr std::string_view ManifestNames[] = {"DownloadedFilesManifest.json", "FilesManifest.json"};

bool IsUsable(const LevelMapData& list) {
    return std::ranges::any_of(list.levels, [](const LevelMapElement& level) { return !Texts::IsBlank(level.id); });
}

static void Check(const ContentFile& file, const std::string& bytes) {
    if (file.IsReachabilityTest()) return;
    if (!file.IsBundle()) {
        const auto levels = Engine::FromJson<LevelMapData>(bytes);
        if (!levels || !IsUsable(*levels)) throw std::runtime_error("this is not a list of levels");
        return;
    }
    std::string problem;
    if (!Engine::Assets::BundleFile::Read(std::as_bytes(std::span(bytes)), problem)) throw std::runtime_error(problem);
}

ContentStore::ContentStore(Folders folders, const Engine::Crypto::JsonAesCbcHmacCrypto& guard, Engine::Worker& worker,
                           Velmora::Logging::ILogger& logger)
    : m_folders(std::move(folders)), m_guard(std::make_shared<Engine::Crypto::JsonAesCbcHmacCrypto>(guard)),
      m_worker(worker), m_logger(logger) {}

std::string ContentStore::ReadBytes(const std::filesystem::path& path) {
    if (auto bytes = Engine::Files::Read(path)) return *std::move(bytes);
    throw std::runtime_error("there is no such file");
}

std::filesystem::path ContentStore::PathOf(Origin origin, const ContentFile& file) const {
    return file.PathBelow(origin == Origin::Downloaded ? m_folders.downloaded : m_folders.included);
}

Task<FilesManifest*> ContentStore::ManifestOf(Origin origin, ContentFile file) {
    const std::pair key(origin, file.Locale());
    if (!m_manifests.contains(key)) {
        auto manifest =
            co_await ReadNote<FilesManifest>(PathOf(origin, file.Sibling(ManifestNames[static_cast<size_t>(origin)])));
        // Another task may have loaded the same manifest during the wait, and may have changed it. try_emplace keeps
        // the changed manifest.
        m_manifests.try_emplace(key, std::move(manifest).value_or(FilesManifest()));
    }
    co_return &m_manifests.at(key);
}

Task<std::optional<std::string>> ContentStore::HashOf(Origin origin, ContentFile file) {
    const FileData* entry = (co_await ManifestOf(origin, file))->Find(file.FullName());
    co_return entry ? std::optional(entry->hash) : std::nullopt;
}

Task<std::optional<std::string>> ContentStore::HashOf(ContentFile file) {
    auto downloaded = co_await HashOf(Origin::Downloaded, file);
    if (downloaded) co_return downloaded;
    co_return co_await HashOf(Origin::Included, file);
}

Task<bool> ContentStore::Keep(ContentFile file, std::string bytes, std::string hash) {
    const bool isSound = co_await Attempt([file, bytes] { Check(file, bytes); });
    if (!isSound) co_return false;
    // The old hash is cleared first. If the application is killed before the new hash is written, the file counts as
    // outdated and is downloaded again.
    if (co_await HashOf(Origin::Downloaded, file)) co_await SetHash(file, "");
    const auto path = PathOf(Origin::Downloaded, file);
    const bool isKeptAsItIs = file.IsBundle() || file.IsReachabilityTest();
    const bool isWritten = isKeptAsItIs ? co_await Attempt([path, bytes] { Engine::Files::Write(path, bytes); })
                                        : co_await WriteEncrypted(path, bytes);
    co_return (isWritten && co_await SetHash(file, hash));
}

Task<bool> ContentStore::SetHash(ContentFile file, std::string hash) {
    FilesManifest& manifest = *co_await ManifestOf(Origin::Downloaded, file);
    if (FileData* entry = manifest.Find(file.FullName())) {
        entry->hash = std::move(hash);
    } else {
        manifest.files.push_back({file.FullName(), std::move(hash)});
    }
    co_return co_await WriteManifest(file);
}

Task<> ContentStore::Delete(std::vector<ContentFile> files) {
    if (files.empty()) co_return;
    FilesManifest& manifest = *co_await ManifestOf(Origin::Downloaded, files.front());
    std::vector<std::filesystem::path> paths;
    bool isListed = false;
    for (const ContentFile& file : files) {
        paths.push_back(PathOf(Origin::Downloaded, file));
        isListed |= manifest.Remove(file.FullName());
    }
    if (isListed) co_await WriteManifest(files.front());
    co_await Attempt([paths] {
        for (const auto& path : paths) Engine::Files::Delete(path);
    });
}

Task<> ContentStore::DeleteAll(ContentFile file) {
    (co_await ManifestOf(Origin::Downloaded, file))->files.clear();
    co_await Attempt([folder = m_folders.downloaded / file.Locale()] { std::filesystem::remove_all(folder); });
}

Task<> ContentStore::DeleteAll() {
    std::erase_if(m_manifests, [](const auto& manifest) { return manifest.first.first == Origin::Downloaded; });
    co_await Attempt([folder = m_folders.downloaded] { std::filesystem::remove_all(folder); });
}

Task<bool> ContentStore::WriteManifest(ContentFile file) {
    const bool isWritten =
        co_await WriteNote(file.Sibling(ManifestNames[0]), m_manifests.at({Origin::Downloaded, file.Locale()}));
    if (isWritten) m_logger.Debug("BackendFilesLoader: Файл <{0}> перезаписан;", ManifestNames[0]);
    co_return isWritten;
}

Task<bool> ContentStore::WriteEncrypted(std::filesystem::path path, std::string json) {
    return Attempt([path = std::move(path), json = std::move(json), guard = m_guard] {
        Engine::Files::Write(path, guard->EncryptJsonToBase64(json));
    });
}

Task<> ContentStore::RemoveDamaged(Origin origin, ContentFile file, std::exception_ptr error) {
    LogDamage(PathOf(origin, file), error);
    if (origin == Origin::Downloaded) {
        co_await Delete({file});
    } else {
        m_manifests.at({origin, file.Locale()}).Remove(file.FullName());
    }
}

void ContentStore::LogDamage(const std::filesystem::path& path, const std::exception_ptr& error) {
    m_logger.Error(error, "{0} is damaged and counts as missing", path.string());
}

}
