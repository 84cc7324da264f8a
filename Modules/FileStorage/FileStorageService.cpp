#include "Modules/FileStorage/FileStorageService.h"

#include <sstream>

#include "Engine/Files/Files.h"
#include "Modules/FileStorage/FramedValue.h"

namespace Velmora::FileStorage {

namespace Files = Engine::Files;
using std::filesystem::exists;

namespace {

std::string Temporary(const std::string& path) { return path + ".tmp"; }
std::string Copy(const std::string& path) { return path + ".copy"; }
std::string Last(const std::string& path) { return path + ".last"; }
std::string Damaged(const std::string& path) { return path + ".damaged"; }
std::string Refused(const std::string& path) { return path + ".refused"; }

bool IsWhole(const std::string& path) {
    const auto bytes = Files::Read(path);
    return bytes && FileHeader::Read(*bytes).status == LoadStatus::Ok;
}

// The copy is optional: errors are ignored.
void KeepCopy(const std::string& path) {
    try {
        if (!IsWhole(Copy(path))) Files::WriteBackup(Copy(path), Files::Read(path).value());
    } catch (const std::filesystem::filesystem_error&) {
    }
}

void ReplaceWithTemporary(const std::string& path) {
    if (exists(Copy(path))) Files::Replace(Last(path), Copy(path));
    Files::Replace(path, Temporary(path));
    KeepCopy(path);
}

std::filesystem::path Together(const std::string& path) { return std::filesystem::path(path).replace_filename("together"); }

// Must run before any load or save in this folder, because an earlier save may have been interrupted.
void FinishTogether(const std::string& path) {
    const auto names = Files::ReadWithRetries(Together(path));
    if (!names) return;
    std::istringstream lines(*names);
    for (std::string name; std::getline(lines, name);) {
        const std::string each = std::filesystem::path(path).replace_filename(name);
        if (IsWhole(Temporary(each))) ReplaceWithTemporary(each);
    }
    Files::Delete(Together(path));
}

void WriteTemporary(const std::string& path, uint32_t contentType, const std::string& payload, uint8_t flags) {
    FinishTogether(path);
    const auto header = FileHeader::Write(contentType, payload.size(), flags);
    Files::WriteAndSync(Temporary(path), {std::string_view(header.data(), header.size()), payload});
}

FramedValue Parse(const std::string& path, uint32_t contentType) {
    return Unframe(Files::ReadOrQuarantine(path), contentType);
}

LoadResult Load(const std::string& path, uint32_t contentType) {
    if (exists(Temporary(path))) {
        // The .tmp file belongs to an interrupted save or to an unconfirmed write.
        FramedValue interrupted = Parse(Temporary(path), contentType);
        if (interrupted.result.status == LoadStatus::Ok && !interrupted.isPending) {
            ReplaceWithTemporary(path);
            return std::move(interrupted.result);
        }
        Files::Delete(Temporary(path));
    }
    LoadResult result = Parse(path, contentType).result;
    if (result.status == LoadStatus::Ok) KeepCopy(path);
    return result;
}

}

Engine::Task<> FileStorageService::SaveAsync(std::string filePath, uint32_t contentType, std::string payload,
                                             Engine::CancellationToken token) {
    CheckPath(filePath);
    token.ThrowIfCancelled();
    co_await m_worker.Run([path = std::move(filePath), contentType, payload = std::move(payload)] {
        WriteTemporary(path, contentType, payload, 0);
        ReplaceWithTemporary(path);
    });
}

Engine::Task<> FileStorageService::SaveTogetherAsync(std::vector<ValueToSave> values) {
    for (const ValueToSave& value : values) CheckPath(value.filePath);
    co_await m_worker.Run([values = std::move(values)] {
        // The files are marked as pending. Otherwise, a load after a crash could use the new version of only one value.
        for (const auto& [path, contentType, payload] : values) {
            WriteTemporary(path, contentType, payload, FileHeader::FlagPending);
        }
        std::string names;
        for (const ValueToSave& value : values) names += std::filesystem::path(value.filePath).filename().string() + "\n";
        const std::string& first = values.front().filePath;
        try {
            Files::Write(Together(first), names);
        } catch (...) {
            Files::Delete(Together(first));
            throw;
        }
        // From here on, the values count as saved. If an error occurs, the next load or save finishes the rest.
        try {
            FinishTogether(first);
        } catch (const std::filesystem::filesystem_error&) {
        }
    });
}

Engine::Task<std::unique_ptr<IPendingWrite>> FileStorageService::SaveDeferredAsync(std::string filePath,
                                                                                   uint32_t contentType, std::string payload,
                                                                                   Engine::CancellationToken token) {
    CheckPath(filePath);
    token.ThrowIfCancelled();
    co_await m_worker.Run([path = filePath, contentType, payload = std::move(payload)] {
        WriteTemporary(path, contentType, payload, FileHeader::FlagPending);
    });
    const auto confirm = [path = filePath] {
        if (!exists(Temporary(path))) return false;
        ReplaceWithTemporary(path);
        return true;
    };
    const auto discard = [path = filePath] { Files::Delete(Temporary(path)); };
    co_return std::make_unique<PendingWrite>(
        std::move(filePath), [this, confirm] { return m_worker.RunNow(confirm); },
        [this, discard] { m_worker.RunNow(discard); });
}

Engine::Task<LoadResult> FileStorageService::LoadAsync(std::string filePath, uint32_t contentType, LoadOptions options,
                                                       Engine::CancellationToken token) {
    CheckPath(filePath);
    token.ThrowIfCancelled();
    LoadResult result = co_await m_worker.Run([path = std::move(filePath), contentType, options]() -> LoadResult {
        FinishTogether(path);
        if (options != LoadOptions::NoHeader) return Load(path, contentType);
        auto bytes = Files::Read(path);
        return bytes ? LoadResult{LoadStatus::Ok, std::move(*bytes)} : LoadResult{LoadStatus::NotFound, {}};
    });
    token.ThrowIfCancelled();
    co_return result;
}

Engine::Task<> FileStorageService::DeleteAsync(std::string filePath, Engine::CancellationToken token) {
    CheckPath(filePath);
    token.ThrowIfCancelled();
    // Deletes the value's own file last. Otherwise, after a crash in between, the other files could bring the value
    // back.
    co_await m_worker.Run([path = std::move(filePath)] {
        for (const std::string& file : {Copy(path), Last(path), Damaged(path), Refused(path), Temporary(path), path}) {
            Files::Delete(file);
        }
    });
}

Engine::Task<bool> FileStorageService::RestoreAsync(std::string filePath) {
    CheckPath(filePath);
    co_return co_await m_worker.Run([path = std::move(filePath)] {
        const auto refused = Files::Read(path);
        if (refused) Files::Replace(Damaged(path), path);
        // An older version of the game may have put the .damaged file aside, and this version may be able to read it.
        for (const std::string& other : {Copy(path), Last(path), refused ? std::string() : Damaged(path)}) {
            const auto bytes = Files::ReadOrQuarantine(other);
            if (!bytes) continue;
            if (bytes != refused) {
                Files::Replace(path, other);
                return true;
            }
            Files::Delete(other);
        }
        return false;
    });
}

}
