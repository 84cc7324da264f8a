#include "Engine/Tasks/Together.h"

namespace Engine {

Task<> AllOf(std::vector<Task<>> tasks) {
    for (auto& task : tasks) co_await task.Settled();
    for (auto& task : tasks) {
        if (const auto error = task.Error()) std::rethrow_exception(error);
    }
    for (auto& task : tasks) task.Take();
}

}
