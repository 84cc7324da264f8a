#include "Engine/Frame/Jobs.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine {

class Jobs::Threads {
public:
    Threads() {
        const size_t count = std::clamp(std::thread::hardware_concurrency(), 2u, 4u) - 1;
        for (size_t i = 0; i < count; ++i) m_threads.emplace_back([this] { Work(); });
    }

    ~Threads() {
        {
            std::scoped_lock lock(m_mutex);
            m_hasEnded = true;
        }
        m_changed.notify_all();
        for (auto& thread : m_threads) thread.join();
    }

    size_t Count() const { return m_threads.size(); }

    void Add(std::packaged_task<void()> job) {
        {
            std::scoped_lock lock(m_mutex);
            m_toDo.push_back(std::move(job));
        }
        m_changed.notify_one();
    }

private:
    void Work() {
        std::unique_lock lock(m_mutex);
        while (true) {
            m_changed.wait(lock, [&] { return m_hasEnded || !m_toDo.empty(); });
            if (m_toDo.empty()) return;
            auto job = std::move(m_toDo.front());
            m_toDo.pop_front();
            lock.unlock();
            job();
            job = {};  // before the lock is taken, because destructors may add further jobs
            lock.lock();
        }
    }

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<std::packaged_task<void()>> m_toDo;
    bool m_hasEnded = false;
    std::vector<std::thread> m_threads;
};

Jobs::Jobs() = default;
Jobs::~Jobs() = default;

Jobs::Threads& Jobs::Started() {
    if (!m_threads) m_threads = std::make_unique<Threads>();
    return *m_threads;
}

std::future<void> Jobs::Begin(std::function<void()> work) {
    std::packaged_task<void()> job(std::move(work));
    auto done = job.get_future();
    Started().Add(std::move(job));
    return done;
}

void Jobs::ForAll(size_t count, size_t batch, const std::function<void(size_t, size_t)>& work) {
    if (count <= batch) {
        if (count > 0) work(0, count);
        return;
    }
    // Owned by all jobs together, because a job may start after ForAll has returned. Such a job finds no batches left.
    struct Shared {
        std::atomic<size_t> next = 0;
        std::atomic<size_t> left;
    };
    const auto shared = std::make_shared<Shared>();
    const size_t batches = (count + batch - 1) / batch;
    shared->left = batches;
    const auto help = [shared, count, batch, batches, &work] {
        for (size_t i = shared->next++; i < batches; i = shared->next++) {
            work(i * batch, std::min(count, (i + 1) * batch));
            if (--shared->left == 0) shared->left.notify_all();
        }
    };
    Threads& threads = Started();
    for (size_t i = 0; i < std::min(threads.Count(), batches - 1); ++i) threads.Add(std::packaged_task<void()>(help));
    help();
    for (size_t left = shared->left; left > 0; left = shared->left) shared->left.wait(left);
}

}
