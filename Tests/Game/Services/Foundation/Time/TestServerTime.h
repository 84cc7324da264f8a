#pragma once

#include "Engine/Composition/Container.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::Services::Time {

struct TestServerTime : IServerTimeProvider {
    explicit TestServerTime(Engine::Frame& gameFrame) : frame(gameFrame) {}

    std::optional<Engine::UtcTime> SyncedUtcTime() const override {
        return isSynced ? std::optional(frame.Clock().UtcNow() + shift) : std::nullopt;
    }
    Engine::Task<bool> UpdateServerTimeOrReturnAsync(Engine::CancellationToken token) override {
        if (isOnline) co_await ForceUpdateServerTimeAsync(std::move(token));
        co_return isOnline;
    }
    Engine::Task<> ForceUpdateServerTimeAsync(Engine::CancellationToken token) override {
        ++updates;
        co_await frame.Seconds(updateSeconds, std::move(token));
        if (!std::exchange(isSynced, true)) OnTimeSynced.Fire();
    }

    Engine::Frame& frame;
    bool isSynced = true;
    bool isOnline = true;  // if false, only a forced update succeeds
    Engine::Ticks shift{};
    double updateSeconds = 0;
    int updates = 0;
};

// Replaces the real server time in the container.
inline void InstallTestServerTime(Engine::Container& container, std::function<void(TestServerTime&)> set) {
    container
        .Single<TestServerTime>([set = std::move(set)](Engine::Container& c) {
            auto time = std::make_unique<TestServerTime>(c.Get<Engine::Frame>());
            set(*time);
            return time;
        })
        .As<IServerTimeProvider>();
}

}
