#include "Game/Services/Player/CloudSave/CloudSaveInstaller.h"

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Storage/StorageInstaller.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Player/CloudSave/CloudSaveAnalyticsPlacementHolder.h"
#include "Game/Services/Player/CloudSave/CloudSaveClient.h"
#include "Game/Services/Player/CloudSave/CloudSaveClientDataProvider.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Modules/Boot/CallStep.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Services::CloudSave {

using Engine::Container;
using Engine::Register;
using Velmora::Boot::AddCallStep;
using Velmora::Boot::IPostBootStep;

namespace {

class CloudSaveErrorReporter : public ICloudSaveErrorReporter, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Report(std::exception_ptr error) override {
        Get<Velmora::Logging::IGlobalLogger>().Error(error, "{0} handled an error", LogTag);
    }
};

struct CloudSaveSyncListeners {
    std::vector<Engine::Subscription> subscriptions;
};

}

void InstallCloudSave(Container& container) {
    Register<CloudSaveAnalyticsPlacementHolder, ICloudSaveAnalyticsPlacementHolder>(container);
    Register<CloudSaveErrorReporter, ICloudSaveErrorReporter>(container);
    Register<DownloadedSave, Saves::INewGameListener>(container);
    Register<CloudSaveClientDataProvider, ICloudSaveClientDataProvider>(container);
    Register<CloudSaveOperations, Saves::INewGameListener>(container);
    Register<CloudSavePushFlow>(container);
    Register<CloudSaveLoginFlow>(container);
    Register<CloudSaveService>(container);
    Register<CloudSaveClient, ICloudSaveClient, Configuration::IRemoteConfigUpdateHandler>(container);

    Register<CloudSaveSyncListeners>(container);
    AddCallStep<IPostBootStep>(container, "CloudSavePurchaseSyncListener",
                               [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                   auto& client = c.Get<ICloudSaveClient>();
                                   c.Get<CloudSaveSyncListeners>().subscriptions.push_back(
                                       c.Get<Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted.Subscribe(
                                           [&client](const std::string&, bool isBought) {
                                               if (isBought) client.PushNow();
                                           }));
                                   co_return;
                               });
    AddCallStep<IPostBootStep>(
        container, "CloudSaveWinSyncListener", [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
            auto& client = c.Get<ICloudSaveClient>();
            c.Get<CloudSaveSyncListeners>().subscriptions.push_back(
                c.Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<LayerCommunication::LevelWinContinued>(
                    [&client](const LayerCommunication::LevelWinContinued&) { client.FlushSync(); }));
            co_return;
        });
}

}
