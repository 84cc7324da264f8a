#pragma once

#include <functional>
#include <string>

#include "Engine/Composition/Container.h"
#include "Modules/Boot/BootStep.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Boot {

// A pre-boot or post-boot step that makes a single call.
template <class Kind>
class CallStep final : public Kind {
public:
    using Call = std::function<Engine::Task<>(Engine::Container&, Engine::CancellationToken)>;

    CallStep(std::string name, Call call, Engine::Container& container)
        : m_name(std::move(name)), m_call(std::move(call)), m_container(container) {}

    std::string_view StepName() const override { return m_name; }
    Engine::Task<InitializeResult> InitializeAsync(Engine::CancellationToken token) override {
        try {
            co_await m_call(m_container, std::move(token));
        } catch (const std::exception& error) {
            m_container.Get<Logging::IGlobalLogger>().Error(error, "[Boot] {0} failed", m_name);
            co_return InitializeResult::InternalError;
        }
        co_return InitializeResult::Success;
    }

private:
    const std::string m_name;
    const Call m_call;
    Engine::Container& m_container;
};

template <class Kind>
void AddCallStep(Engine::Container& container, std::string name, typename CallStep<Kind>::Call call) {
    container
        .Single<CallStep<Kind>>([name = std::move(name), call = std::move(call)](Engine::Container& c) {
            return std::make_unique<CallStep<Kind>>(name, call, c);
        })
        .template As<Kind>();
}

}
