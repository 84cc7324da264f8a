#pragma once

#include <map>
#include <memory>

#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Engine/Frame/Worker.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Content/Levels/Content/ContentFile.h"
#include "Game/Services/Content/Levels/ContentRecords.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Levels::Content {

// `data` is nullopt if there is no valid copy of the file.
template <class T>
struct LoadDataResult {
    std::optional<T> data;
    std::string returnedFileHash;
};

enum class Origin : uint8_t { Downloaded, Included };

// Returns whether any level in the list has an id. Levels without an id cannot be played.
bool IsUsable(const LevelMapData& list);

// The content files on the device: those that are shipped with the application, and those that have been downloaded.
// Downloaded files take precedence. Each language has one manifest for its shipped files and one for its downloaded
// files.
//
// If the game is killed while it writes a file, the old file remains. A damaged file counts as missing: the shipped
// copy or a new download is used instead. Write errors are logged. All files are read and written on the worker thread.
class ContentStore {
public:
    struct Folders {
        std::filesystem::path included;
        std::filesystem::path downloaded;
    };

    ContentStore(Folders folders, const Engine::Crypto::JsonAesCbcHmacCrypto& guard, Engine::Worker& worker,
                 Velmora::Logging::ILogger& logger);

    const std::filesystem::path& IncludedFolder() const { return m_folders.included; }

    // Returns the hash of a copy, or nullopt if there is no such copy. The hash is empty if writing a newer version of
    // the file has failed or was interrupted.
    Engine::Task<std::optional<std::string>> HashOf(Origin origin, ContentFile file);
    Engine::Task<std::optional<std::string>> HashOf(ContentFile file);

    // `read` converts the bytes on the worker thread, and throws if they are invalid.
    template <class Read>
    auto Load(ContentFile file, Read read) -> Engine::Task<LoadDataResult<std::invoke_result_t<Read&, std::string>>> {
        for (const Origin origin : {Origin::Downloaded, Origin::Included}) {
            const auto hash = co_await HashOf(origin, file);
            if (!hash) continue;
            auto copy = m_worker.Run([path = PathOf(origin, file), read]() mutable { return read(ReadBytes(path)); });
            co_await copy.Settled();
            if (!copy.Error()) co_return {copy.Take(), *hash};
            co_await RemoveDamaged(origin, file, copy.Error());
        }
        co_return {};
    }

    // Like Load, but for a list of levels in a JSON file.
    template <class T>
    Engine::Task<LoadDataResult<T>> LoadRecord(ContentFile file) {
        return Load(std::move(file), [read = RecordReader<T>()](const std::string& bytes) {
            T record = read(bytes);
            if (!IsUsable(record)) throw std::runtime_error("it contains no levels");
            return record;
        });
    }

    // Stores a file that was downloaded from the server. Returns false if it is damaged or cannot be written.
    Engine::Task<bool> Keep(ContentFile file, std::string bytes, std::string hash);

    // Deletes the downloaded copies of these files, which must all belong to the same language.
    Engine::Task<> Delete(std::vector<ContentFile> files);
    // Deletes everything that was downloaded in the language of this file.
    Engine::Task<> DeleteAll(ContentFile file);
    Engine::Task<> DeleteAll();

    // A note is a record about the content, such as the server's manifest. Notes are stored with the downloaded files.
    template <class T>
    Engine::Task<std::optional<T>> ReadNote(ContentFile file) {
        return ReadNote<T>(PathOf(Origin::Downloaded, file));
    }
    template <class T>
    Engine::Task<bool> WriteNote(ContentFile file, const T& note) {
        return WriteEncrypted(PathOf(Origin::Downloaded, file), Engine::ToJson(note));
    }

private:
    static std::string ReadBytes(const std::filesystem::path& path);

    template <class T>
    auto RecordReader() const {
        return [guard = m_guard](const std::string& bytes) {
            auto record = Engine::FromJson<T>(guard->DecryptJsonFromBase64(bytes));
            if (!record) throw std::runtime_error("this is not a JSON object");
            return *std::move(record);
        };
    }

    template <class T>
    Engine::Task<std::optional<T>> ReadNote(std::filesystem::path path) {
        auto note = m_worker.Run([path, read = RecordReader<T>()]() -> std::optional<T> {
            if (!std::filesystem::exists(path)) return std::nullopt;
            return read(ReadBytes(path));
        });
        co_await note.Settled();
        if (!note.Error()) co_return note.Take();
        LogDamage(path, note.Error());
        co_return std::nullopt;
    }

    template <class Work>
    Engine::Task<bool> Attempt(Work work) {
        auto done = m_worker.Run(std::move(work));
        co_await done.Settled();
        if (done.Error()) m_logger.Error(done.Error(), "A content file could not be stored or deleted");
        co_return done.Status() == Engine::TaskStatus::Succeeded;
    }

    std::filesystem::path PathOf(Origin origin, const ContentFile& file) const;
    Engine::Task<FilesManifest*> ManifestOf(Origin origin, ContentFile file);
    Engine::Task<bool> SetHash(ContentFile file, std::string hash);
    Engine::Task<bool> WriteManifest(ContentFile file);
    Engine::Task<bool> WriteEncrypted(std::filesystem::path path, std::string json);
    Engine::Task<> RemoveDamaged(Origin origin, ContentFile file, std::exception_ptr error);
    void LogDamage(const std::filesystem::path& path, const std::exception_ptr& error);

    const Folders m_folders;
    // Shared with the work on the worker thread, which may still run after this object is destroyed.
    const std::shared_ptr<const Engine::Crypto::JsonAesCbcHmacCrypto> m_guard;
    Engine::Worker& m_worker;
    Velmora::Logging::ILogger& m_logger;
    std::map<std::pair<Origin, std::string>, FilesManifest> m_manifests;
};

}
