#pragma once

#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <vector>

// Pools of reusable containers, for code that often needs temporary ones. Thread-safe.
namespace Velmora::Utils {

// One pool for each type of container. `Policy` defines the capacity of new containers, and the error message of
// `Return`.
template <class T, class Policy>
class Pool {
public:
    // Returns a free container, or a new one if there is none.
    static std::unique_ptr<T> Get() {
        Storage& shelf = SharedStorage();
        const std::scoped_lock lock(shelf.mutex);
        if (shelf.free.empty()) return Make();
        auto object = std::move(shelf.free.back());
        shelf.free.pop_back();
        return object;
    }

    // Clears the container and makes it available again. It keeps its capacity.
    static void Return(std::unique_ptr<T> object) {
        if (!object) throw std::invalid_argument(Policy::Name);
        object->clear();
        Storage& shelf = SharedStorage();
        const std::scoped_lock lock(shelf.mutex);
        shelf.free.push_back(std::move(object));
    }

private:
    struct Storage {
        Storage() {
            for (int i = 0; i < 5; ++i) free.push_back(Make());
        }
        std::mutex mutex;
        std::vector<std::unique_ptr<T>> free;
    };
    static Storage& SharedStorage() {
        static Storage shelf;
        return shelf;
    }
    static std::unique_ptr<T> Make() {
        auto object = std::make_unique<T>();
        object->reserve(Policy::Capacity);
        return object;
    }
};

struct ListPolicy {
    static constexpr const char* Name = "list";
    static constexpr size_t Capacity = 20;
};
struct DictionaryPolicy {
    static constexpr const char* Name = "dictionary";
    static constexpr size_t Capacity = 20;
};
struct StringBuilderPolicy {
    static constexpr const char* Name = "stringBuilder";
    static constexpr size_t Capacity = 256;
};

template <class T>
using ListPool = Pool<std::vector<T>, ListPolicy>;
template <class Key, class Value>
using DictionaryPool = Pool<std::unordered_map<Key, Value>, DictionaryPolicy>;
using StringBuilderPool = Pool<std::string, StringBuilderPolicy>;

}
