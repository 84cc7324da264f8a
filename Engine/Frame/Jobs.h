#pragma once

#include <functional>
#include <future>
#include <memory>

namespace Engine {

// A thread pool for calculations that take no longer than about a frame. Longer work, such as reading files, belongs to
// a `Worker`.
class Jobs {
public:
    Jobs();
    Jobs(const Jobs&) = delete;
    ~Jobs();

    [[nodiscard]] std::future<void> Begin(std::function<void()> work);

    // Splits `count` items into batches of up to `batch`, and calls `work(begin, end)` for each batch. Returns when all
    // batches are finished. `work` must not throw.
    void ForAll(size_t count, size_t batch, const std::function<void(size_t begin, size_t end)>& work);

private:
    class Threads;
    Threads& Started();

    std::unique_ptr<Threads> m_threads;
};

}
