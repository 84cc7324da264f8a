#pragma once

#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <vector>

// Containers that are lent out and used again, for code that needs new ones all the time. Any thread may call these.
namespace Velmora::Utils {

// One pool for each kind of container. `Policy` names the argument in errors and makes a new container of a useful size.
template <class T, class Policy>
class Pool {
public:
    // What was returned last, or a new one.
    static std::unique_ptr<T> Get() {
        Shelf& shelf = TheShelf();
        const std::scoped_lock lock(shelf.mutex);
        if (shelf.free.empty()) return Make();
        auto object = std::move(shelf.free.back());
        shelf.free.pop_back();
        return object;
    }

    // Empties the container, which keeps the room that it has grown to.
    static void Return(std::unique_ptr<T> object) {
        if (!object) throw std::invalid_argument(Policy::Name);
        object->clear();
        Shelf& shelf = TheShelf();
        const std::scoped_lock lock(shelf.mutex);
        shelf.free.push_back(std::move(object));
    }

private:
    struct Shelf {
        Shelf() {
            for (int i = 0; i < 5; ++i) free.push_back(Make());
        }
        std::mutex mutex;
        std::vector<std::unique_ptr<T>> free;
    };
    static Shelf& TheShelf() {
        static Shelf shelf;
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
