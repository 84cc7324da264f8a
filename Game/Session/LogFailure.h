#pragma once

#include "Engine/Tasks/Task.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Session {

// For work in the background, which no caller waits for: if it fails, logs the error with `message`.
template <class T>
Engine::Task<> LogFailure(Velmora::Logging::ILogger& logger, const char* message, Engine::Task<T> work) {
    co_await work.Settled();
    if (work.Status() == Engine::TaskStatus::Failed) logger.Error(work.Error(), message);
}

}
