#pragma once

#include <string>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Modules/Logging/ILogger.h"

// Shows how a feature is switched on and off while the game runs. The game itself has none of this.
namespace Game::Services::Samples {

class IMyFeatureService {
public:
    virtual ~IMyFeatureService() = default;
    virtual Engine::Task<> WaitSomething() = 0;
    virtual void SetData(std::string data) = 0;
    virtual void SetDataAndDoWork(std::string data) = 0;
};

// The feature itself.
class MyFeatureServiceEnable : public IMyFeatureService {
public:
    MyFeatureServiceEnable(Engine::Frame& frame, Velmora::Logging::ILogger& logger)
        : m_frame(frame), m_logger(logger), m_work(frame.Errors()) {}

    Engine::Task<> WaitSomething() override {
        co_await m_frame.Seconds(1);
        m_logger.Debug("WaitSomething {0}", m_data);
    }
    void SetData(std::string data) override { m_data = std::move(data); }
    void SetDataAndDoWork(std::string data) override {
        SetData(std::move(data));
        m_work.Run(WaitSomething());
    }

private:
    Engine::Frame& m_frame;
    Velmora::Logging::ILogger& m_logger;
    std::string m_data;
    Engine::TaskScope m_work;
};

// What is there while it is off. It keeps what it is told, for later.
class MyFeatureServiceDisable : public IMyFeatureService {
public:
    explicit MyFeatureServiceDisable(MyFeatureServiceEnable& enabled) : m_enabled(enabled) {}
    Engine::Task<> WaitSomething() override { co_return; }
    void SetData(std::string data) override { m_enabled.SetData(std::move(data)); }
    void SetDataAndDoWork(std::string) override {}

private:
    MyFeatureServiceEnable& m_enabled;
};

// What the others see. It looks at the flag with every call.
class MyFeatureServiceGate : public IMyFeatureService {
public:
    MyFeatureServiceGate(const Configuration::FeatureFlagService& flags, MyFeatureServiceEnable& enabled,
                         MyFeatureServiceDisable& disabled, Configuration::FeatureFlagKey flag)
        : m_flags(flags), m_enabled(enabled), m_disabled(disabled), m_flag(flag) {}

    Engine::Task<> WaitSomething() override { return Current().WaitSomething(); }
    void SetData(std::string data) override { Current().SetData(std::move(data)); }
    void SetDataAndDoWork(std::string data) override { Current().SetDataAndDoWork(std::move(data)); }

private:
    IMyFeatureService& Current() const {
        if (m_flags.IsEnabled(m_flag)) return m_enabled;
        return m_disabled;
    }

    const Configuration::FeatureFlagService& m_flags;
    MyFeatureServiceEnable& m_enabled;
    MyFeatureServiceDisable& m_disabled;
    Configuration::FeatureFlagKey m_flag;
};

inline void InstallFeatureFlagSample(Engine::Container& container) {
    container.Single<MyFeatureServiceEnable>([](Engine::Container& c) {
        return std::make_unique<MyFeatureServiceEnable>(c.Get<Engine::Frame>(), c.Get<Velmora::Logging::IGlobalLogger>());
    });
    container.Single<MyFeatureServiceDisable>(
        [](Engine::Container& c) { return std::make_unique<MyFeatureServiceDisable>(c.Get<MyFeatureServiceEnable>()); });
    container
        .Single<MyFeatureServiceGate>([](Engine::Container& c) {
            return std::make_unique<MyFeatureServiceGate>(c.Get<Configuration::FeatureFlagService>(),
                                                          c.Get<MyFeatureServiceEnable>(), c.Get<MyFeatureServiceDisable>(),
                                                          Configuration::FeatureFlags::FeatureFlagTest);
        })
        .As<IMyFeatureService>();
}

}
