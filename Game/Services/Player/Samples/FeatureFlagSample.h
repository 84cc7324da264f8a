#pragma once

#include <string>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Configuration/Switched.h"
#include "Modules/Logging/ILogger.h"

// Example of a feature that can be switched on and off while the game runs. The game does not use this code.
namespace Game::Services::Samples {

class IMyFeatureService {
public:
    virtual ~IMyFeatureService() = default;
    virtual Engine::Task<> WaitSomething() = 0;
    virtual void SetData(std::string data) = 0;
    virtual void SetDataAndDoWork(std::string data) = 0;
};

class MyFeatureServiceEnable : public IMyFeatureService {
public:
    explicit MyFeatureServiceEnable(Engine::Container& services)
        : m_frame(services.Get<Engine::Frame>()), m_logger(services.Get<Velmora::Logging::IGlobalLogger>()),
          m_work(m_frame.Errors()) {}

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

// Replaces MyFeatureServiceEnable while the flag is off. Only SetData still reaches MyFeatureServiceEnable, because the
// data is needed after the flag is turned on.
class MyFeatureServiceDisable : public IMyFeatureService, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<> WaitSomething() override { co_return; }
    void SetData(std::string data) override { Get<MyFeatureServiceEnable>().SetData(std::move(data)); }
    void SetDataAndDoWork(std::string) override {}
};

// Other code calls the feature through `Switched<IMyFeatureService>`.
inline void InstallFeatureFlagSample(Engine::Container& container) {
    Configuration::RegisterSwitched<IMyFeatureService, MyFeatureServiceEnable, MyFeatureServiceDisable>(
        container, Configuration::FeatureFlags::FeatureFlagTest);
}

}
