#include "Game/Services/Connections/Device/AppsflyerUserIdSyncStep.h"
#include "Game/Services/Connections/Device/FirebaseAnalyticsInstanceIdProvider.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Device {
namespace {

struct NewSave : Storage::IDataLoader<Saves::UserData> {
    Engine::Task<Saves::UserData> LoadAsync() override { co_return Saves::UserData(); }
};

struct AppsflyerTest : Storage::StorageFixture {
    NewSave loader;
    Storage::DataServiceBase<Saves::UserData> save{{.storageKey = "save"}, storage, loader, frame};
    Velmora::User::UserService user;
    Velmora::Login::LoginStatusDispatcher login;
    Platform::AppsflyerStandIn sdk;

    void SignIn(int32_t userId) {
        user.UpdateAccount(Velmora::User::UserInfo{.userId = userId});
        login.OnLoggedIn({});
    }
};

TEST_F(AppsflyerTest, AppsflyerGetsTheUserIdAtTheStartAndWhenItChanges) {
    Wait(save.InitializeAsync());
    int saves = 0;
    const auto saved = save.OnDataChanged([&] { ++saves; });
    {
        AppsflyerUserIdSyncStep step(user, login, save, sdk, log);
        SignIn(7);
        EXPECT_TRUE(sdk.customerUserIds.empty()) << "the step has not been initialized yet";
        Wait(step.InitializeAsync({}));
        SignIn(7);
        SignIn(0);
        login.OnMerge({});
        EXPECT_EQ(sdk.customerUserIds, std::vector<std::string>{"7"});
        frame.Run(1);
        worker.Finish();
        EXPECT_EQ(saves, 1);
    }
    user.UpdateAccount(std::nullopt);
    AppsflyerUserIdSyncStep step(user, login, save, sdk, log);
    Wait(step.InitializeAsync({}));
    SignIn(8);
    EXPECT_EQ(sdk.customerUserIds, (std::vector<std::string>{"7", "7", "8"}));
}

struct FirebaseIdTest : Storage::StorageFixture {
    Platform::FirebaseAnalyticsStandIn sdk{frame};
    FirebaseAnalyticsInstanceIdProvider provider{sdk, frame, log};

    std::string GetId() {
        auto id = provider.GetIdAsync();
        frame.Run(11);
        frame.Run(0);
        return id.Take();
    }
};

TEST_F(FirebaseIdTest, TheIdIsRequestedAgainOnlyAfterAFailure) {
    sdk.seconds = 60;
    EXPECT_EQ(GetId(), "") << "the request must time out";
    sdk.seconds = 1;
    sdk.instanceId = "";
    EXPECT_EQ(GetId(), "");
    sdk.instanceId.reset();
    EXPECT_EQ(GetId(), "");
    EXPECT_TRUE(log.Has("instance id request failed: no connection"));

    sdk.instanceId = "abc";
    Engine::CancellationSource leaving;
    auto first = provider.GetIdAsync(leaving.Token());
    leaving.Cancel();
    EXPECT_EQ(first.Status(), Engine::TaskStatus::Cancelled);
    EXPECT_EQ(GetId(), "abc");
    EXPECT_EQ(GetId(), "abc");
    EXPECT_EQ(sdk.requests, 4);
}

}
}
