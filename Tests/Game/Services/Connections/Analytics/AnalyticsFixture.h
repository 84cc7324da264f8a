#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsInstaller.h"
#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Game/Services/Content/Localization/IChangeLocaleService.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Services/Player/Revive/ReviveInstaller.h"
#include "Game/Services/Trade/Ads/AdsInstaller.h"
#include "Modules/Logging/ModuleLoggers.h"
#include "Modules/User/UserService.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Services::Analytics {

// Records each analytics event as a line, such as `Firebase app_open{"level":5}`. Lines of the service `InHouse` do not
// begin with its name.
struct AnalyticsFixture : testing::Test,
                          Storage::OwnFolder,
                          PlayerParts,
                          Configuration::IUiVariantConfig,
                          Localization::ILocaleCodesProvider,
                          Localization::ILocalizationCodeSource,
                          InternetReachability::IInternetReachabilityProvider {
    struct EventRecorder : Velmora::Analytics::IAnalyticsElement {
        AnalyticsType type;
        std::string& recorded;
        EventRecorder(AnalyticsType of, std::string& text) : type(of), recorded(text) {}
        AnalyticsType Type() const override { return type; }
        void SendEvent(const EventParams& event) override {
            const std::string to = type == AnalyticsType::InHouse ? "" : std::string(Engine::NameOf(type)) + " ";
            recorded += to + event.eventName + WriteContext(event.params) + "\n";
        }
    };

    AnalyticsFixture() : PlayerParts(folder.Path()) {
        Revive::InstallRevive(container);
        Ads::InstallAdsAnalytics(container);
        InstallAnalytics(container);
        container.Instance<IUiVariantConfig>(*this);
        container.Instance<ILocaleCodesProvider>(*this);
        container.Instance<ILocalizationCodeSource>(*this);
        container.Instance<IInternetReachabilityProvider>(*this);
        container.Instance(logs);
        Velmora::Logging::InstallModuleLoggers(container);
        container.Instance(preferences);
        container.Instance(remote);
        container.Instance(account);
        for (EventRecorder* ear : {&inHouse, &firebase, &appsflyer, &facebook}) {
            container.Instance(*ear).As<Velmora::Analytics::IAnalyticsElement>();
        }
        Start();
        auto& user = Data();
        user.userProgress = {.currentLevel = 4, .boosterHintCount = 2, .coinsCount = 150, .lastOpenedLevelId = 77};
        user.userProgress.boosterWildJokerCount = 1;
        user.starterBoosterData.hammerCardCount = 3;
        user.starterBoosterData.magnetCardCount = 0;
    }

    bool UseNewUI() override { return isNew; }
    std::string SelectedLocaleCode() const override { return "de"; }
    std::vector<std::string> GetAvailableCodesForChange() const override { return codes; }
    bool IsReachable() const override { return isOnline; }

    template <class Tell>
    std::string EventsSentBy(Tell tell) {
        recorded.clear();
        tell();
        return recorded;
    }

    bool isNew = false;
    bool isOnline = true;
    std::vector<std::string> codes{"de", "en"};
    std::string recorded;
    EventRecorder inHouse{AnalyticsType::InHouse, recorded}, firebase{AnalyticsType::Firebase, recorded},
        appsflyer{AnalyticsType::Appsflyer, recorded}, facebook{AnalyticsType::Facebook, recorded};
    Velmora::Logging::LogManager logs{folder.Path(), Velmora::Logging::InTerminal::No};
    Engine::Files::Preferences file{folder / "preferences.json", errors};
    Storage::PlayerPrefsStorage preferences{file};
    Configuration::RemoteConfiguration remote;
    Velmora::User::UserService account;
};

}
