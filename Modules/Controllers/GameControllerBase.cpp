/*
 * Runs actions in the order of their arrival: the outermost Post empties the queue, and a Post
 * from inside an action only appends to it.
 */
#include "Modules/Controllers/GameControllerBase.h"

namespace Velmora::Controllers {

void ControllerEventsBinder::Post(std::shared_ptr<Queue> queue, std::function<void()> action) {
    if (queue->hasFailed) return;
    queue->actions.push_back(std::move(action));
    if (std::exchange(queue->isRunning, true)) return;
    while (!queue->actions.empty()) {
        const auto next = std::move(queue->actions.front());
        queue->actions.pop_front();
        try {
            next();
        } catch (...) {
            // Set before onFailure, so that events which fire during it are dropped.
            queue->hasFailed = true;
            queue->actions.clear();
            queue->onFailure(std::current_exception());
        }
    }
    queue->isRunning = false;
}

}
