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

// What a load brought: the content, or none, and the version that it came from.
template <class T>
struct LoadDataResult {
    std::optional<T> data;
    std::string returnedFileHash;
};

enum class Origin : uint8_t { Downloaded, Included };

// Whether there is a level in a list that has a name. Without one, nobody could play.
bool IsUsable(const LevelMapData& list);

// The content files that are on the device: those that came with the application, and those that were downloaded since and go
// before them. A manifest beside each kind says which files there are, and their versions.
//
// A file is replaced in one step, and one that turns out to be damaged is given up: the included copy or a new download takes
// its place. What the disk refuses is logged. All files are read and written on another thread.
class ContentStore {
public:
    struct Folders {
        std::filesystem::path included;
        std::filesystem::path downloaded;
    };

    ContentStore(Folders folders, const Engine::Crypto::JsonAesCbcHmacCrypto& guard, Engine::Worker& worker,
                 Velmora::Logging::ILogger& logger);

    const std::filesystem::path& IncludedFolder() const { return m_folders.included; }

    // The version of a copy, or none if there is no such copy. It is empty when nobody knows it.
    Engine::Task<std::optional<std::string>> HashOf(Origin origin, ContentFile file);
    // That of the copy which comes first.
    Engine::Task<std::optional<std::string>> HashOf(ContentFile file);

    // Reads the first copy that can be read. `read` makes something of its bytes, on the other thread, or throws.
    template <class Read>
    auto Load(ContentFile file, Read read) -> Engine::Task<LoadDataResult<std::invoke_result_t<Read&, std::string>>> {
        for (const Origin origin : {Origin::Downloaded, Origin::Included}) {
            const auto hash = co_await HashOf(origin, file);
            if (!hash) continue;
            auto copy = m_worker.Run([path = PathOf(origin, file), read]() mutable { return read(ReadBytes(path)); });
            co_await copy.Settled();
            if (!copy.Error()) co_return {copy.Take(), *hash};
            co_await GiveUp(origin, file, copy.Error());
        }
        co_return {};
    }

    // The same for a file of JSON.
    template <class T>
    Engine::Task<LoadDataResult<T>> LoadRecord(ContentFile file) {
        return Load(std::move(file), [read = RecordReader<T>()](const std::string& bytes) {
            T record = read(bytes);
            if (!IsUsable(record)) throw std::runtime_error("there is nothing in it");
            return record;
        });
    }

    // Takes a file as the server sent it. One that is damaged, or finds no room, changes nothing.
    Engine::Task<bool> Keep(ContentFile file, std::string bytes, std::string hash);

    // Deletes downloaded files, all of the same language.
    Engine::Task<> Delete(std::vector<ContentFile> files);
    // Deletes everything that was downloaded in the language of this file.
    Engine::Task<> DeleteAll(ContentFile file);
    // The same in every language.
    Engine::Task<> DeleteAll();

    // Records that are about the content. They lie beside what was downloaded.
    template <class T>
    Engine::Task<std::optional<T>> ReadNote(ContentFile file) {
        return ReadNote<T>(PathOf(Origin::Downloaded, file));
    }
    template <class T>
    Engine::Task<bool> WriteNote(ContentFile file, const T& note) {
        return WriteSealed(PathOf(Origin::Downloaded, file), Engine::ToJson(note));
    }

private:
    static std::string ReadBytes(const std::filesystem::path& path);

    template <class T>
    auto RecordReader() const {
        return [guard = m_guard](const std::string& bytes) {
            auto record = Engine::FromJson<T>(guard->DecryptJsonFromBase64(bytes));
            if (!record) throw std::runtime_error("this is no JSON object");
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

    // Does something with files, and says whether that went well.
    template <class Work>
    Engine::Task<bool> Attempt(Work work) {
        auto done = m_worker.Run(std::move(work));
        co_await done.Settled();
        if (done.Error()) m_logger.Error(done.Error(), "Level content could not be changed");
        co_return done.Status() == Engine::TaskStatus::Succeeded;
    }

    std::filesystem::path PathOf(Origin origin, const ContentFile& file) const;
    Engine::Task<FilesManifest*> ManifestOf(Origin origin, ContentFile file);
    Engine::Task<bool> SetHash(ContentFile file, std::string hash);
    Engine::Task<bool> WriteManifest(ContentFile file);
    Engine::Task<bool> WriteSealed(std::filesystem::path path, std::string json);
    Engine::Task<> GiveUp(Origin origin, ContentFile file, std::exception_ptr error);
    void LogDamage(const std::filesystem::path& path, const std::exception_ptr& error);

    const Folders m_folders;
    // Shared with work on the other thread, which may outlive everything here.
    const std::shared_ptr<const Engine::Crypto::JsonAesCbcHmacCrypto> m_guard;
    Engine::Worker& m_worker;
    Velmora::Logging::ILogger& m_logger;
    std::map<std::pair<Origin, std::string>, FilesManifest> m_manifests;
};

}
