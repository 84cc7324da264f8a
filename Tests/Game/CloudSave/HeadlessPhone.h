#pragma once

#include "Engine/Web/Client.h"
#include "Game/Services/Connections/Analytics/Senders/IItemsAnalyticsService.h"
#include "Game/Services/Connections/Backend/BackendChoice.h"
#include "Game/Services/Connections/Device/DeviceInstaller.h"
#include "Game/Services/Content/Levels/LevelsInstaller.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Configuration/ConfigurationInstaller.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/SavesInstaller.h"
#include "Game/Services/Foundation/Storage/StorageInstaller.h"
#include "Game/Services/Foundation/Time/TimeInstaller.h"
#include "Game/Services/Player/CloudSave/CloudSaveClient.h"
#include "Game/Services/Player/CloudSave/CloudSaveInstaller.h"
#include "Game/Services/Player/CloudSave/CloudSaveService.h"
#include "Game/Services/Player/Economy/EconomyInstaller.h"
#include "Game/Services/Player/Login/LoginFlowService.h"
#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"
#include "Modules/BackendAccess.h"
#include "Modules/Framework.h"
#include "Modules/Logging/LoggingInstaller.h"
#include "Modules/Privacy/ConsentCleanerService.h"
#include "Platform/StandIns.h"
#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Game::Services {

struct SharedBackend : Platform::Backend::Server {
    SharedBackend() : Server(Settings()) {}
    static Platform::Backend::ServerSettings Settings() {
        auto backend = Backend::BackendChoice("http://127.0.0.1", {}).Configuration();
        return {.gameEndPoint = backend.gameEndPoint,
                .secret = backend.Actual()->secret,
                .configuration = "Assets/Backend/Configuration.json",
                .content = "build/default/server",
                .webShop = "Assets/Backend/WebShop"};
    }
};

struct IgnoredItemAnalytics : Analytics::IItemsAnalyticsService {
    void TrackItemCollected(const Analytics::ItemsCollected&) override {}
    void TrackItemUsed(const Analytics::ItemsUsed&) override {}
};

// A phone without a screen. When the player is asked whether to keep the save on the device or the one in the cloud,
// they choose the one with the higher level.
class HeadlessPhone : public CloudSave::ICloudSaveNotificationListener,
                      public Login::ILoginFlowUiService,
                      public CloudSave::IAppRebootService {
public:
    HeadlessPhone(const std::filesystem::path& folder, const std::string& url) {
        const Backend::BackendChoice backend(url, folder);
        container.Instance(frame);
        container.Instance(windowEvent);
        Velmora::Logging::InstallLogging(container, folder, Velmora::Logging::InTerminal::No);
        Velmora::InstallFramework(container);
        Storage::InstallStorage(container, folder);
        Platform::InstallStandIns(container, folder);
        Velmora::InstallBackendAccess(container, backend.Configuration(), backend.Settings());
        Configuration::InstallConfiguration(container, folder);
        Time::InstallTime(container);
        Saves::InstallSaves(container);
        Levels::InstallLevels(container, folder, url);
        Economy::InstallEconomy(container);
        Device::InstallDevice(container);
        CloudSave::InstallCloudSave(container);
        Engine::Register<CloudSave::ICloudSaveAnalytics>(container);
        Engine::Register<IgnoredItemAnalytics, Analytics::IItemsAnalyticsService>(container);
        Engine::Register<Velmora::Privacy::ConsentCleanerService>(container);
        Engine::Register<Login::LoginFlowService>(container);
        container.Instance(*this)
            .As<CloudSave::ICloudSaveNotificationListener, Login::ILoginFlowUiService, CloudSave::IAppRebootService>();
    }

    // If `isOnline`, starts to sign in and to link the player's Google account, but does not wait for that.
    void Start(bool isOnline) {
        container.Get<Platform::Device>().network =
            isOnline ? Platform::NetworkReachability::LocalNetwork : Platform::NetworkReachability::None;
        // Short, so that a test sees many uploads.
        container.Get<Configuration::SocialLoginConfig>().syncCooldownSeconds = 1;
        m_work.Run(Prepare());
        RunUntil([this] { return container.Get<Purchases::IAPTransactionsRepository>().IsLoaded(); });
        if (isOnline) {
            m_work.Run(SignIn());
        } else {
            container.Get<CloudSave::CloudSaveClient>().Initialize();
        }
    }

    template <class Condition>
    bool RunUntil(Condition condition, int frames = 3000) {
        for (; !condition() && frames > 0; --frames) RunFrame();
        return condition();
    }
    void RunFrame() {
        constexpr double FrameTime = 0.1;
        clock.Advance(FrameTime);
        frame.Run(FrameTime);
        container.Get<Engine::Worker>().Finish();
        // Game time runs faster than real time. Without this wait, the backend's answers would come too late on a busy
        // machine.
        container.Get<Engine::Web::Client>().WaitForAnswers(std::chrono::seconds(5));
    }

    Saves::UserProgressData& Progress() { return container.Get<Saves::UserDataService>().Data().userProgress; }
    static int32_t CoinsAt(int32_t level) { return level * 7 + 50; }

    // Returns false if saving fails. Does nothing and returns false while the player is asked a question, and after a
    // reboot was requested.
    bool WinLevel() {
        if (openQuestions > 0 || hasRequestedReboot) return false;
        Progress().coinsCount = CoinsAt(++Progress().currentLevel);
        auto saving = container.Get<Saves::UserDataService>().SaveData(Storage::SaveOption::Immediately);
        RunUntil([&] { return saving.IsDone(); });
        return saving.Status() == Engine::TaskStatus::Succeeded;
    }

    bool IsSyncing() { return container.Get<CloudSave::CloudSaveService>().IsSyncing(); }
    bool IsLinked() {
        for (auto* adapter : container.All<Velmora::Login::AuthAdapter>()) {
            if (adapter->AdapterId() == Velmora::Login::GoogleAdapterId)
                return adapter->State() == Velmora::Login::LoginAdapterState::Authorized;
        }
        return false;
    }

    Engine::Task<> ShowCloudNewerThanDeviceAsync() override { co_return; }
    Engine::Task<bool> RequestUserChoiceAsync(CloudSave::CloudMergeState local, CloudSave::CloudMergeState cloud, int64_t,
                                              CloudSave::CloudSaveChoicePopupType) override {
        const OpenQuestion cover(*this);
        ++questions;
        co_await frame.Seconds(secondsToThink);
        co_return cloud.level > local.level;
    }
    Engine::Task<bool> RequestOverwriteCloudConfirmAsync() override { co_return true; }
    Engine::Task<> ShowNoInternetAsync() override { co_await frame.Seconds(1); }
    Engine::Task<> ShowBlockingProgressAsync() override {
        isBusy = true;
        co_return;
    }
    Engine::Task<> HideBlockingProgressAsync() override {
        isBusy = false;
        co_return;
    }
    Engine::Task<> ShowHardRebootAsync() override { co_await frame.Seconds(3); }
    Engine::Task<> ShowApplyFailedAsync() override { co_return; }
    Engine::Task<> ShowReloginLoaderAsync() override { return ShowBlockingProgressAsync(); }
    Engine::Task<> CloseReloginLoaderAsync() override { return HideBlockingProgressAsync(); }
    Engine::Task<bool> ShowLinkSyncRetryPopupAsync(Engine::CancellationToken) override { co_return true; }
    Engine::Task<> ShowSignInFailedAsync() override { co_return; }
    void RequestReboot() override { hasRequestedReboot = true; }

    std::vector<std::string> errors;
    Engine::ManualClock clock;
    Engine::ErrorReporter reporter{[this](std::exception_ptr error) { errors.push_back(Engine::MessageOf(error)); }};
    Engine::Frame frame{clock, reporter};
    Engine::Signal<const Engine::Drawing::WindowEvent&> windowEvent;
    double secondsToThink = 0.5;
    int openQuestions = 0;
    int questions = 0;
    bool isBusy = false;
    bool hasRequestedReboot = false;
    Engine::Container container;

private:
    struct OpenQuestion {
        explicit OpenQuestion(HeadlessPhone& covered) : phone(covered) { ++phone.openQuestions; }
        ~OpenQuestion() { --phone.openQuestions; }
        HeadlessPhone& phone;
    };

    Engine::Task<> Prepare() {
        co_await container.Get<Saves::UserDataService>().Initialize();
        co_await container.Get<Levels::Progress::LevelSaveProgressService>().InitializeAsync();
        co_await container.Get<RewardsBuffer::RewardsBufferService>().InitializeAsync();
        co_await container.Get<Purchases::GivenOrders>().InitializeAsync();
        co_await container.Get<Purchases::IAPTransactionsRepository>().InitializeAsync();
    }
    Engine::Task<> SignIn() {
        auto& login = container.Get<Login::LoginFlowService>();
        co_await login.ExecuteStartupLoginFlowAsync({});
        co_await frame.Until([this] { return IsSyncing(); });
        if (!IsLinked()) co_await login.SignInWithSocialAsync(Velmora::Login::GoogleAdapterId, {});
    }

    Engine::TaskScope m_work{reporter};
};

}
