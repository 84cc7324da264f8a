#pragma once

#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/LiveOps/Digging/DiggingUiHelper.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Session/MiniGames.h"

namespace Game::LiveOps::Digging {

class DiggingMiniGameController : public Session::IMiniGameLogicController, Engine::ServiceUser {
public:
    explicit DiggingMiniGameController(Engine::Container& services)
        : ServiceUser(services), m_showing(Get<Engine::Frame>().Errors()) {}

    Task<> Initialize(Session::MiniGameContext& context) override {
        m_exit = context.exitAwaiter;
        m_hood = Get<Services::TopBar::HoodAccessService>().AccessFrom(Services::TopBar::HoodAccessId{"DiggingMiniGame"});
        // The screen opens behind the loading screen. Otherwise the player would see an empty screen between the two.
        Engine::TaskSource<> opened;
        m_showing.Run(ShowAsync(opened));
        co_await opened.Wait();
    }
    Task<> DeInitialize() override {
        m_showing.EndAll();
        m_hood.Dispose();
        co_return;
    }

private:
    // Completes `opened` even if the screen does not open.
    Task<> ShowAsync(Engine::TaskSource<> opened) {
        const Engine::DisposableAction left([exit = m_exit, opened]() mutable {
            opened.SetValue();
            if (exit) exit->SetValue();
        });
        co_await Get<DiggingUiHelper>().ShowDiggingScreen("widget", [opened]() mutable { opened.SetValue(); });
    }

    std::optional<Engine::TaskSource<>> m_exit;
    Services::TopBar::HoodAccess m_hood;
    Engine::TaskScope m_showing;
};

class DiggingLauncher : public Session::IMiniGameLauncher, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    std::string MiniGameId() const override { return std::string(Get<DiggingService>().Id()); }
    std::unique_ptr<Session::IMiniGameLogicController> CreateLogicController() override {
        return std::make_unique<DiggingMiniGameController>(Services());
    }
};

}
