#pragma once

#include <cstdint>
#include <string_view>

#include "Engine/Records/Record.h"
#include "Engine/Tasks/Task.h"

namespace Velmora::Boot {

enum class InitializeResult : int32_t {
    None,
    Success,
    Canceled,
    // The step has failed, but may be tried again or skipped if it allows that.
    InternalError,
    // The application cannot start.
    CriticalError,
};
ENUM_NAMES(InitializeResult, None, Success, Canceled, InternalError, CriticalError)

class IInitStep {
public:
    virtual ~IInitStep() = default;
    virtual std::string_view StepName() const = 0;
    virtual Engine::Task<InitializeResult> InitializeAsync(Engine::CancellationToken token) = 0;
};

class IPreBootStep : public IInitStep {};
class IPostBootStep : public IInitStep {};

class IBootStep : public IInitStep {
public:
    virtual bool IsAvailableRetry() const = 0;
    virtual bool IsSkippable() const = 0;
};

}
