#pragma once

#include <filesystem>

#include "Game/Services/Foundation/Storage/IStorageService.h"

namespace Game::Services::Storage {

// Loads a record that early versions of the game saved under `key`, or its backup if the record is missing or damaged.
// Returns nullopt if neither file exists. Throws if no file can be read and at least one of them is damaged. A
// filesystem error is thrown at once, because the file may be readable at the next start.
//
// T can have a function `bool IsIntact() const`, which returns false if the file contains null or a record in another
// format. Such a file counts as missing.
template <class T>
Engine::Task<std::optional<T>> LoadFormerRecord(IStorageService& storage, std::string key) {
    std::exception_ptr error;
    for (const char* suffix : {"", "__bak"}) {
        auto read = co_await storage.ReadAsync<T>(key + suffix, FormatType::MemoryPack, {}, LoadOptions::NoHeader);
        if constexpr (requires(const T& record) { record.IsIntact(); }) {
            if (read.data && !read.data->IsIntact()) read.data.reset();
        }
        if (read.data) co_return std::move(read.data);
        if (!error) error = read.exception;
        try {
            if (read.exception) std::rethrow_exception(read.exception);
        } catch (const std::filesystem::filesystem_error&) {
            throw;
        } catch (const std::exception&) {
        }
    }
    if (error) std::rethrow_exception(error);
    co_return std::nullopt;
}

}
