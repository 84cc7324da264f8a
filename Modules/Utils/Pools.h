#pragma once

#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <vector>

namespace Velmora::Utils {

template <class T, class Policy>
class Pool {
public:
    static std::unique_ptr<T> Get() {
        Storage& shelf = SharedStorage();
        const std::scoped_lock lock(shelf.mutex);
        if (shelf.free.empty()) return Make();
        auto object = std::move(shelf.free.back());
        shelf.free.pop_back();
        return object;
    }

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
