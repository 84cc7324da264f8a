#include "Game/Settings/ChangeLocaleService.h"

#include <thread>

#include "Engine/Files/Files.h"
#include "Engine/Frame/Worker.h"
#include "Engine/Web/Client.h"
#include "Game/Services/Content/Levels/LevelsInstaller.h"
#include "Game/Services/Foundation/InternetReachability/NoNetwork.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/Windows/WindowsBuilder.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Settings {
namespace {

using namespace Services::Localization;

struct SpinnerView : GameAnimatedWindowView, IContract {};
struct SpinnerPresenter : Presenter<> {
    using Presenter::Presenter;
};

struct NoInternetPopup : Services::InternetReachability::INoInternetPopupService {
    int shown = 0;
    Engine::Task<> ShowAsync(Services::InternetReachability::NoInternetPopupPayload payload) override {
        EXPECT_EQ(payload.placement, "settings");
        EXPECT_FALSE(payload.showAsServerUnavailable);
        ++shown;
        payload.onRetry();  // nothing happens, because there is still no network
        payload.onClose();
        co_return;
    }
    Engine::Task<> CloseAsync() override { co_return; }
    Engine::Task<> ShowStillOfflineAsync(std::string) override { co_return; }
};

// Uses the shipped levels. A worker thread loads them, so `Change` has to wait for it.
struct ChangeLocaleServiceTest : testing::Test {
    Engine::TemporaryFolder folder;
    Velmora::Logging::LogManager logs{folder.Path(), Velmora::Logging::InTerminal::No};
    Services::InternetReachability::NoNetwork network;
    NoInternetPopup noInternet;
    TestPlayer player{[this](Engine::Container& container) {
        container.Instance(logs);
        container.Instance(network)
            .As<Services::InternetReachability::IInternetReachabilityProvider,
                Services::InternetReachability::IServerReachabilityProvider>();
        container.Instance(noInternet).As<Services::InternetReachability::INoInternetPopupService>();
        container.Single<Engine::Worker>(
            [](Engine::Container& c) { return std::make_unique<Engine::Worker>(c.Get<Engine::Frame>()); });
        container.Single<Engine::Web::Client>(
            [](Engine::Container& c) { return std::make_unique<Engine::Web::Client>(c.Get<Engine::Frame>()); });
        container.Single<Engine::Crypto::JsonAesCbcHmacCrypto>([](Engine::Container&) {
            Engine::Crypto::KeySetting key;
            Engine::OverwriteFromJson(key, Engine::Files::Read("Assets/Settings/JsonGuard.json").value());
            return std::make_unique<Engine::Crypto::JsonAesCbcHmacCrypto>(key);
        });
        Services::Levels::InstallLevels(container, folder.Path(), "");
        if (!container.Get<Velmora::Windows::WindowsRegistrationStorage>().TryGet(
                Services::Popups::LoaderWithSpinnerPopupService::RegistrationId)) {
            Velmora::Windows::WindowsBuilder(container)
                .RegisterPresenter<SpinnerPresenter, SpinnerView>()
                .As(Services::Popups::LoaderWithSpinnerPopupService::RegistrationId)
                .WithReference("Settings/ChangeLocaleConfirm");
        }
        Register<ChangeLocaleService, IChangeLocaleService>(container);
    }};

    bool Change(const char* code) {
        auto change = player.Get<IChangeLocaleService>().TryApplyLocaleAsync(code);
        for (int i = 0; i < 2000 && !change.IsDone(); ++i) {
            player.Wait(0.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return change.IsDone() && change.Take();
    }
};

TEST_F(ChangeLocaleServiceTest, ALanguageIsAppliedOnlyIfItsLevelsCanBeLoaded) {
    int refreshed = 0;
    const auto heard =
        player.Get<Velmora::Layers::LayerCommunicatorService>()
            .Subscribe<Services::LayerCommunication::UpdatePlayButtonStateEvent>([&](const auto&) { ++refreshed; });
    auto& languages = player.Get<LocalizationManager>();
    // A change of the language resets the level in progress, and refunds its boosters and paid moves.
    auto& played = player.Get<Services::Levels::Progress::LevelSaveProgressService>().Data();
    played.levelProgress.levelId = 3;
    // The player is out of moves, but could still buy some.
    played.levelProgress.levelOutcome = Core::Levels::LevelOutcome::Lost;
    played.levelProgress.loseReason = Core::LoseReason::StepsOver;
    played.hintUsed = 2;
    played.movesForCoinsUsed = 2;
    played.wasHammerSelected = true;
    const auto& hints = player.Get<Services::Saves::UserDataService>().Data().userProgress.boosterHintCount;
    const int32_t before = hints;
    const auto count = [&](const Services::Inventory::InventoryElementId& element) {
        return player.Get<Services::Inventory::InventoryService>().Get(element).count;
    };
    const int32_t coins = count(Services::Inventory::InventoryElements::Coins);
    EXPECT_TRUE(Change("de"));
    EXPECT_EQ(hints, before + 2);
    EXPECT_EQ(count(Services::Inventory::InventoryElements::Coins), coins + 1000 + 1500);
    EXPECT_EQ(count(Services::Inventory::InventoryElements::Hammer), 1);
    EXPECT_EQ(played.levelProgress.levelId, -1);
    EXPECT_EQ(languages.SelectedLocaleCode(), "de");
    EXPECT_EQ(refreshed, 1);
    EXPECT_EQ(player.Get<ILocaleCodesProvider>().GetAvailableCodesForChange(), (std::vector<std::string>{"de", "en", "es"}));

    // No language has a level with this number, so the change fails, and the popup for a missing network opens.
    player.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 100000;
    EXPECT_FALSE(Change("es"));
    EXPECT_EQ(noInternet.shown, 1);
    EXPECT_EQ(languages.SelectedLocaleCode(), "de");
    EXPECT_EQ(refreshed, 1);
    EXPECT_TRUE(player.Get<ILocaleCodesProvider>().GetAvailableCodesForChange().empty());
    EXPECT_FALSE(player.IsOpen(Services::Popups::LoaderWithSpinnerPopupService::RegistrationId));
}

TEST(FontDownloadTextTest, TheProgressIsShownInPercent) {
    const std::pair<float, const char*> cases[] = {
        {0.456f, "Letters 45%"}, {1.2f, "Letters 100%"}, {-1, "Letters 0%"}, {std::nanf(""), "Letters 0%"}};
    for (const auto& [progress, text] : cases) EXPECT_EQ(FontDownloadText("Letters", progress), text);
}

}
}
