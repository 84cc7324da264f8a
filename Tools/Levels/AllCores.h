#pragma once

#include <algorithm>
#include <atomic>
#include <future>
#include <thread>
#include <vector>

namespace Tools::Levels {

// Calls work(0) to work(count - 1) in parallel on all cores, in any order. Rethrows an exception of `work`.
template <class Work>
void OnAllCores(size_t count, const Work& work) {
    std::atomic<size_t> next = 0;
    std::vector<std::future<void>> workers(std::max(1u, std::thread::hardware_concurrency()));
    for (auto& worker : workers) {
        worker = std::async(std::launch::async, [&] {
            for (size_t i = next++; i < count; i = next++) work(i);
        });
    }
    for (auto& worker : workers) worker.get();
}

}
