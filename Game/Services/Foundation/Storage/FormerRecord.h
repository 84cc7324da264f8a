#pragma once

#include <filesystem>

#include "Game/Services/Foundation/Storage/IStorageService.h"

namespace Game::Services::Storage {

// A record that early versions of the game kept under `key`, or the copy that they kept beside it. None if there is neither.
// When something is there and cannot be read, the task throws what the first attempt said; what the disk does not give, at
// once, because it may be there the next time.
//
// A type that reads bytes of other records as well says with `bool IsIntact() const` whether it makes sense.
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
