#include "Modules/FileStorage/PlayerPrefsFileStorage.h"

#include "Engine/Crypto/Base64.h"
#include "Modules/FileStorage/FramedValue.h"

namespace Velmora::FileStorage {

static std::string TemporaryKey(const std::string& key) { return key + ".tmp"; }

void PlayerPrefsFileStorage::Set(const std::string& key, uint32_t contentType, const std::string& payload, uint8_t flags) {
    const auto header = FileHeader::Write(contentType, payload.size(), flags);
    m_preferences.SetText(key, Engine::Crypto::ToBase64(std::string(header.data(), header.size()) + payload));
}

void PlayerPrefsFileStorage::Flush() {
    if (!m_preferences.Save()) throw std::runtime_error("the preferences could not be written");
}

std::optional<std::string> PlayerPrefsFileStorage::Read(const std::string& key) const {
    const std::string text = m_preferences.GetText(key);
    if (text.empty()) return std::nullopt;
    return Engine::Crypto::FromBase64(text).value_or("");
}

Engine::Task<> PlayerPrefsFileStorage::SaveAsync(std::string filePath, uint32_t contentType, std::string payload,
                                                 Engine::CancellationToken token) {
    CheckPath(filePath);
    token.ThrowIfCancelled();
    Set(filePath, contentType, payload, 0);
    m_preferences.Delete(TemporaryKey(filePath));
    Flush();
    co_return;
}

Engine::Task<> PlayerPrefsFileStorage::SaveTogetherAsync(std::vector<ValueToSave> values) {
    for (const ValueToSave& value : values) {
        CheckPath(value.filePath);
        Set(value.filePath, value.contentType, value.payload, 0);
        m_preferences.Delete(TemporaryKey(value.filePath));
    }
    Flush();
    co_return;
}

Engine::Task<std::unique_ptr<IPendingWrite>> PlayerPrefsFileStorage::SaveDeferredAsync(std::string filePath,
                                                                                       uint32_t contentType,
                                                                                       std::string payload,
                                                                                       Engine::CancellationToken token) {
    CheckPath(filePath);
    token.ThrowIfCancelled();
    Set(TemporaryKey(filePath), contentType, payload, FileHeader::FlagPending);
    Flush();
    const auto confirm = [this, key = filePath] {
        if (!m_preferences.Has(TemporaryKey(key))) return false;
        m_preferences.SetText(key, m_preferences.GetText(TemporaryKey(key)));
        m_preferences.Delete(TemporaryKey(key));
        Flush();
        return true;
    };
    const auto discard = [this, key = filePath] {
        m_preferences.Delete(TemporaryKey(key));
        Flush();
    };
    co_return std::make_unique<PendingWrite>(std::move(filePath), confirm, discard);
}

Engine::Task<LoadResult> PlayerPrefsFileStorage::LoadAsync(std::string filePath, uint32_t contentType, LoadOptions options,
                                                           Engine::CancellationToken token) {
    CheckPath(filePath);
    token.ThrowIfCancelled();
    auto bytes = Read(filePath);
    if (options == LoadOptions::NoHeader) {
        const auto status = !bytes ? LoadStatus::NotFound : bytes->empty() ? LoadStatus::Corrupted : LoadStatus::Ok;
        co_return {status, bytes.value_or("")};
    }
    // Loading a value discards its pending write.
    m_preferences.Delete(TemporaryKey(filePath));
    m_preferences.Save();
    co_return Unframe(std::move(bytes), contentType).result;
}

Engine::Task<> PlayerPrefsFileStorage::DeleteAsync(std::string filePath, Engine::CancellationToken token) {
    CheckPath(filePath);
    token.ThrowIfCancelled();
    m_preferences.Delete(TemporaryKey(filePath));
    m_preferences.Delete(filePath);
    Flush();
    co_return;
}

}
