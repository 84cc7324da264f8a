#include "Modules/Storage/AsyncStorage.h"

#include <atomic>

#include "Engine/Compression/Gzip.h"
#include "Engine/Files/Files.h"

namespace Velmora::Storage {

namespace {

constexpr size_t MaximumSize = 64 << 20;

// The file format of a small value. Only one of the members is set.
struct SmallValues {
    std::optional<std::string> text;
    std::optional<int32_t> number;
    std::optional<float> real;
    std::optional<bool> flag;
    RECORD(SmallValues);
};
RECORD_MEMBERS(SmallValues, "Velmora.Storage.SmallValues", text, number, real, flag)

template <class T>
auto& PlaceOf(SmallValues& values) {
    if constexpr (std::is_same_v<T, std::string>) return values.text;
    if constexpr (std::is_same_v<T, int32_t>) return values.number;
    if constexpr (std::is_same_v<T, float>) return values.real;
    if constexpr (std::is_same_v<T, bool>) return values.flag;
}

std::string ToText(const StoredValue& value) {
    return std::visit(
        []<class T>(const T& kept) -> std::string {
            if constexpr (std::is_same_v<T, RecordText>) {
                return kept.json;
            } else if constexpr (std::is_same_v<T, std::monostate>) {
                return {};
            } else {
                SmallValues values;
                PlaceOf<T>(values) = kept;
                return Engine::ToJson(values);
            }
        },
        value);
}

StoredValue FromText(const std::string& text, size_t kind) {
    const auto small = [&]<class T>(std::in_place_type_t<T>) -> StoredValue {
        auto values = Engine::FromJson<SmallValues>(text).value_or(SmallValues());
        auto& place = PlaceOf<T>(values);
        if (!place) return {};
        return std::move(*place);
    };
    switch (kind) {
        case 1:
            return RecordText{text};
        case 2:
            return small(std::in_place_type<std::string>);
        case 3:
            return small(std::in_place_type<int32_t>);
        case 4:
            return small(std::in_place_type<float>);
        default:
            return small(std::in_place_type<bool>);
    }
}

}

std::string GZipJsonFileStorageAdapter::Serialize(std::string_view text) const { return Engine::Compression::Gzip(text); }

std::string GZipJsonFileStorageAdapter::Deserialize(std::string_view bytes) const {
    auto text = Engine::Compression::Gunzip(bytes, MaximumSize);
    if (!text) AdapterException::ThrowMessage("the file is damaged");
    return std::move(*text);
}

Engine::Task<bool> IAsyncStorage::SaveRecord(std::string key, const Engine::RecordType& type, const void* record,
                                             Engine::CancellationToken token) {
    RecordText text;
    try {
        text.json = Engine::ToJson(type, record);
    } catch (const std::exception&) {
        co_return false;
    }
    co_return co_await Save(std::move(key), std::move(text), std::move(token));
}

Engine::Task<bool> FileStorage::Try(std::string_view purpose, std::string key, Engine::CancellationToken token,
                                    std::function<void(const std::filesystem::path& file)> work) {
    const auto isCancelled = std::make_shared<std::atomic<bool>>(false);
    const auto cancelled = token.OnCancel([isCancelled] { *isCancelled = true; });
    try {
        if (!Engine::Files::IsInsideFolder(key)) throw std::invalid_argument("invalid key");
        key += m_adapter.FileExtension();
        co_await m_worker.Run(
            [file = m_folder / key, work = std::move(work), isCancelled] {
                if (!*isCancelled) work(file);
            },
            token);
        co_return !token.IsCancelled();
    } catch (const Engine::Cancelled&) {
        co_return false;
    } catch (const std::exception& error) {
        m_logger.Error(error, "[FileStorage] Failed to {0} '{1}'", purpose, key);
        co_return false;
    }
}

Engine::Task<bool> FileStorage::Save(std::string key, StoredValue value, Engine::CancellationToken token) {
    return Try("save data to", std::move(key), std::move(token),
               [&adapter = m_adapter, value = std::move(value)](const auto& file) {
                   Engine::Files::Write(file, adapter.Serialize(ToText(value)));
               });
}

Engine::Task<StoredValue> FileStorage::Load(std::string key, size_t kind, Engine::CancellationToken token) {
    const auto text = std::make_shared<std::optional<std::string>>();
    const auto read = [&adapter = m_adapter, text](const auto& file) {
        if (const auto bytes = Engine::Files::Read(file)) *text = adapter.Deserialize(*bytes);
    };
    if (!co_await Try("load data from", key, std::move(token), read)) co_return {};
    if (*text) co_return FromText(**text, kind);
    m_logger.Warning("[FileStorage] File not found for key '{0}'.", key);
    co_return {};
}

Engine::Task<bool> FileStorage::TryDelete(std::string key) {
    return Try("delete file", std::move(key), {}, [](const auto& file) { Engine::Files::Delete(file); });
}

Engine::Task<bool> FileStorage::TryDeleteAll() {
    return Try("delete parent directory of", "all", {},
               [](const auto& file) { std::filesystem::remove_all(file.parent_path()); });
}

Engine::Task<bool> AsyncPlayerPrefsStorage::Save(std::string key, StoredValue value, Engine::CancellationToken) {
    co_return std::visit(
        [&]<class T>(T& kept) {
            if constexpr (std::is_same_v<T, RecordText>) {
                return m_storage.TrySave(key, std::move(kept.json));
            } else if constexpr (std::is_same_v<T, std::monostate>) {
                return false;
            } else {
                return m_storage.TrySave(key, std::move(kept));
            }
        },
        value);
}

Engine::Task<StoredValue> AsyncPlayerPrefsStorage::Load(std::string key, size_t kind, Engine::CancellationToken) {
    const auto load = [&]<class T>(std::in_place_type_t<T>) -> StoredValue {
        auto loaded = m_storage.TryLoad<T>(key);
        if (!loaded.isSuccess) return {};
        return std::move(loaded.data);
    };
    switch (kind) {
        case 1: {
            StoredValue text = load(std::in_place_type<std::string>);
            if (auto* json = std::get_if<std::string>(&text)) co_return RecordText{std::move(*json)};
            co_return {};
        }
        case 2:
            co_return load(std::in_place_type<std::string>);
        case 3:
            co_return load(std::in_place_type<int32_t>);
        case 4:
            co_return load(std::in_place_type<float>);
        default:
            co_return load(std::in_place_type<bool>);
    }
}

}
