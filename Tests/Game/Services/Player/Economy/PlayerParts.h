#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsPropertiesProvider.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/SavesInstaller.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Player/Economy/EconomyInstaller.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game::Services {

// Records the items that are reported to analytics, such as "+50 coins =1050 level_win win" and "-100 coins =950
// booster_hint in_game".
struct ItemsRecorder : Analytics::IItemsAnalyticsService {
    void TrackItemCollected(const Analytics::ItemsCollected& items) override {
        lines.push_back("+" + std::to_string(items.itemsCollected) + " " + items.itemName + " =" +
                        std::to_string(items.itemsLeft) + " " + items.source + " " + items.placement);
    }
    void TrackItemUsed(const Analytics::ItemsUsed& items) override {
        lines.push_back("-" + std::to_string(items.itemsUsed) + " " + items.itemName + " =" +
                        std::to_string(items.itemsLeft) + " " + items.reason + " " + items.placement);
    }
    std::vector<std::string> lines;
};

// A player whose save is in a folder, with the game's services for saves, coins, items and rewards.
struct PlayerParts : Storage::StorageParts {
    explicit PlayerParts(const std::filesystem::path& dataFolder) : StorageParts(dataFolder) {
        container.Instance(frame);
        container.Instance(log).As<Velmora::Logging::IGlobalLogger, Velmora::Logging::ILogger>();
        container.Instance(storage).As<Storage::IStorageService>();
        container.Instance(events);
        container.Instance(configs);
        Configuration::RegisterSections(container);
        container.Instance(flags);
        container.Instance(serverTime).As<Time::IServerTimeProvider>();
        container.Instance(analytics).As<Analytics::IItemsAnalyticsService>();
        container.Instance(level);
        Register<Analytics::AnalyticsPropertiesProvider>(container);
        Saves::InstallSaves(container);
        Economy::InstallEconomy(container);
    }

    void Start() {
        Wait(Get<Saves::UserDataService>().Initialize());
        Wait(Get<RewardsBuffer::RewardsBufferService>().InitializeAsync());
        Get<Economy::CoinAwardService>().FlushPending();
        Get<Economy::CoinAwardService>().BeginListening();
    }

    // Runs a single frame that takes this long, and then finishes all file operations.
    void RunFor(double seconds) {
        clock.Advance(seconds);
        frame.Run(seconds);
        worker.Finish();
    }

    template <class T>
    T& Get() {
        return container.Get<T>();
    }
    Saves::UserData& Data() { return Get<Saves::UserDataService>().Data(); }
    int32_t& CoinsInSave() { return Data().userProgress.coinsCount; }

    Engine::Signal<const Engine::Drawing::WindowEvent&> windowEvent;
    Velmora::Lifecycle::ApplicationEventsInvoker events{windowEvent, log, errors};
    Configuration::GameplayRemoteConfigs configs = Configuration::ReadShippedConfiguration();
    Configuration::FeatureFlagService flags{configs.featureFlags, log};
    Time::TestServerTime serverTime{frame};
    ItemsRecorder analytics;
    Levels::Progress::LevelProgressDataLoader levelLoader{storage, log, [](const auto&, const auto&) {}};
    Levels::Progress::LevelSaveProgressService level{storage, levelLoader, frame};
    Engine::Container container;
};

struct PlayerFixture : testing::Test, Storage::OwnFolder, PlayerParts {
    PlayerFixture() : PlayerParts(folder.Path()) { Start(); }
};

}
