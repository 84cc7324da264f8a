#include "Modules/Storage/AsyncStorage.h"

#include "Engine/Compression/Gzip.h"
#include "Engine/Files/Files.h"

namespace Velmora::Storage {

static constexpr size_t MaximumSize = 64 << 20;

Engine::Task<bool> FileStorage::Try(std::string key, std::function<void(const std::filesystem::path& file)> work) {
    try {
        if (!Engine::Files::StaysBelow(key)) throw std::invalid_argument("no key");
        co_await m_worker.Run([file = m_folder / (key + ".data"), work = std::move(work)] { work(file); });
        co_return true;
    } catch (const std::exception& error) {
        m_logger.Error(error, "[FileStorage] failed for key '{0}'", key);
        co_return false;
    }
}

Engine::Task<bool> FileStorage::SaveJson(std::string key, std::string json) {
    return Try(std::move(key),
               [json = std::move(json)](const auto& file) { Engine::Files::Write(file, Engine::Compression::Gzip(json)); });
}

Engine::Task<std::string> FileStorage::LoadJson(std::string key) {
    const auto json = std::make_shared<std::string>();
    co_await Try(std::move(key), [json](const auto& file) {
        const auto bytes = Engine::Files::Read(file);
        if (!bytes) throw std::runtime_error("there is no file");
        auto text = Engine::Compression::Gunzip(*bytes, MaximumSize);
        if (!text) throw std::runtime_error("the file is damaged");
        *json = std::move(*text);
    });
    co_return std::move(*json);
}

Engine::Task<bool> FileStorage::TryDelete(std::string key) {
    return Try(std::move(key), [](const auto& file) { Engine::Files::Delete(file); });
}

Engine::Task<bool> FileStorage::TryDeleteAll() {
    return Try("all", [](const auto& file) { std::filesystem::remove_all(file.parent_path()); });
}

}
