#include "Engine/Frame/Worker.h"

#include <condition_variable>
#include <thread>

namespace Engine {

class Worker::Thread : public std::enable_shared_from_this<Thread> {
public:
    explicit Thread(Frame& frame) : m_frame(frame), m_thread([this] { Work(); }) {}

    void Add(std::shared_ptr<Job> job) {
        std::scoped_lock lock(m_mutex);
        m_toDo.push_back(std::move(job));
        m_changed.notify_all();
    }

    void WaitFor(const Job& job) {
        std::unique_lock lock(m_mutex);
        m_changed.wait(lock, [&] { return job.isDone; });
    }

    void WaitForAll() {
        std::unique_lock lock(m_mutex);
        m_changed.wait(lock, [&] { return m_toDo.empty(); });
    }

    bool Deliver() {
        std::deque<std::shared_ptr<Job>> done;
        {
            std::scoped_lock lock(m_mutex);
            done.swap(m_done);
        }
        for (const auto& job : done) job->Deliver();
        return !done.empty();
    }

    void End() {
        {
            std::scoped_lock lock(m_mutex);
            m_hasEnded = true;
            m_changed.notify_all();
        }
        m_thread.join();
    }

private:
    void Work() {
        std::unique_lock lock(m_mutex);
        while (true) {
            m_changed.wait(lock, [&] { return m_hasEnded || !m_toDo.empty(); });
            if (m_toDo.empty()) return;
            Job& job = *m_toDo.front();
            lock.unlock();
            try {
                job.Do();
            } catch (...) {
                job.error = std::current_exception();
            }
            lock.lock();
            job.isDone = true;
            // Don't destroy the job here: objects that it holds may only be destroyed on the main thread.
            m_done.push_back(std::move(m_toDo.front()));
            m_toDo.pop_front();
            m_changed.notify_all();
            if (!m_hasEnded) {
                m_frame.Post([self = weak_from_this()] {
                    if (const auto thread = self.lock()) thread->Deliver();
                });
            }
        }
    }

    Frame& m_frame;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<std::shared_ptr<Job>> m_toDo;
    std::deque<std::shared_ptr<Job>> m_done;
    bool m_hasEnded = false;
    std::thread m_thread;
};

Worker::Worker(Frame& frame) : m_thread(std::make_shared<Thread>(frame)) {}

Worker::~Worker() { m_thread->End(); }

void Worker::Add(std::shared_ptr<Job> job) { m_thread->Add(std::move(job)); }

void Worker::WaitFor(const Job& job) { m_thread->WaitFor(job); }

void Worker::Finish() {
    do {
        m_thread->WaitForAll();
    } while (m_thread->Deliver());
}

}
