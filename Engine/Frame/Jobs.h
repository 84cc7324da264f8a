#pragma once

#include <functional>
#include <future>
#include <memory>

namespace Engine {

// Threads for what is worked out while a frame runs, or until the next one. Whoever begins something waits for it before
// touching what it uses. They are started by the first one who needs them. Work that may take long, such as files, belongs
// to a `Worker`.
class Jobs {
public:
    Jobs();
    Jobs(const Jobs&) = delete;
    // Finishes what was begun.
    ~Jobs();

    // Does `work` on another thread. To wait for it, `get` the result, which also throws what the work has thrown.
    [[nodiscard]] std::future<void> Begin(std::function<void()> work);

    // Calls `work(begin, end)` for parts of up to `batch` of `count` things, on several threads at once, of which this is
    // one. Returns when all are done. `work` may not throw.
    void ForAll(size_t count, size_t batch, const std::function<void(size_t begin, size_t end)>& work);

private:
    class Threads;
    Threads& Started();

    std::unique_ptr<Threads> m_threads;
};

}
