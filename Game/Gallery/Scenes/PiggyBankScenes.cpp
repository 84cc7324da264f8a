#include "Game/Gallery/Scenes/PiggyBankScenes.h"

#include "Engine/Application/Application.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/PiggyBank/PiggyBankVisualStorage.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Offers/OffersOnRevive.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Revive/IRevivePopupFooterBoxService.h"
#include "Game/Winning/WinScreenContracts.h"

namespace Game::Gallery::inline Scenes {

namespace {

struct Bank {
    const char* name;
    int32_t type;
    const char* contentId;
    int32_t coins;
};
constexpr Bank Banks[] = {{"few coins", 0, "piggy_coins", 1250},
                          {"enough coins", 0, "piggy_coins", 4800},
                          {"full", 0, "piggy_coins", 6000},
                          {"royal", 1, "royal_piggy_joker", 10400}};

struct BankScene {
    BankScene(Engine::Application& to, const Bank& bank, const std::string& look) : stage(to), opening(to.frame.Errors()) {
        to.templates.Create("Gallery/Stage", to.world.Root(), {{"look", look}});
        auto& save = stage.Services().Get<Services::Saves::UserDataService>().Data<Services::Saves::PiggyBankData>();
        save.offerType = bank.type;
        save.contentId = bank.contentId;
        save.earnedCoins = bank.coins;
        opening.Run([this, &bank, look]() -> Engine::Task<> {
            co_await stage.Services().Get<LiveOps::PiggyBank::PiggyBankVisualStorageProvider>().InitializeAsync();
            stage.Open(Velmora::Windows::WindowId{look == "new" ? "PiggyBankPopup_NewUi" : "PiggyBankPopup"},
                       Services::Windows::PiggyBankPopupPayload{
                           .offerType = bank.type, .placement = "main", .needShowProgress = true});
            stage.Services().Get<Services::Offers::IPiggyBankOnRevive>().Notifier().TimerStart.Fire(std::chrono::hours(30));
        });
    }

    WindowStage stage;
    Engine::TaskScope opening;
};

struct FooterStandIn : Services::Revive::IRevivePopupFooterBoxService {
    Engine::Task<Services::Revive::ReviveFooterBoxContent> TryGetFooterBoxDataAsync(Services::Revive::ReviveFooterContext,
                                                                                    std::string) override {
        Services::Revive::PiggyBankFooterPayload box;
        box.localizedPrice = "$1.99";
        box.inAppInitialized = true;
        box.notifier = &notifier;
        box.earnedCoins = bank->coins;
        box.isRoyal = bank->type > 0;
        if (box.isRoyal) box.rewards = {{Services::Rewards::RewardType::Joker, 1}};
        box.iconTemplate = "LiveOps/PiggyBank/PackIcon";
        co_return {{std::move(box)}};
    }
    void Activate(const Services::Revive::ReviveFooterBoxContent&) override {
        notifier.TimerStart.Fire(std::chrono::hours(30));
    }

    const Bank* bank = nullptr;
    Services::Offers::GameplayOfferNotifier notifier;
};

std::shared_ptr<void> ShowBelowLostLevel(Engine::Application& to, const Bank& bank) {
    to.templates.Create("Gallery/Stage", to.world.Root(), {{"look", "classic"}});
    auto stage = std::make_shared<WindowStage>(to, [](Engine::Container& services) {
        Register<FooterStandIn, Services::Revive::IRevivePopupFooterBoxService>(services);
    });
    stage->Services().Get<FooterStandIn>().bank = &bank;
    stage->Open(Services::Windows::GameWindowsNames::LoseWindow);
    return stage;
}

struct WinScene {
    explicit WinScene(Engine::Application& to) : stage(to), telling(to.frame.Errors()) {
        stage.Open(Services::Windows::GameWindowsNames::ShopWinScreen);
        telling.Run([&to]() -> Engine::Task<> {
            while (true) {
                for (const float progress : {0.6f, 1.0f}) {
                    co_await to.frame.Seconds(1.5);
                    co_await to.world.Root()
                        .Find("Layers")
                        ->GetInChildren<Winning::IShopWinScreen>()
                        ->StartPiggyBankAnimation({.previousProgress = progress - 0.3f,
                                                   .progress = progress,
                                                   .timeLeft = "1d 06h",
                                                   .hasNotification = progress == 1,
                                                   .icon = "LiveOps/PiggyBank/WinWidgetIcon"},
                                                  {});
                }
            }
        });
    }

    WindowStage stage;
    Engine::TaskScope telling;
};

}

std::vector<Scene> PiggyBankScenes() {
    std::vector<Scene> scenes{
        {"Offers/Piggy bank, won level", [](Engine::Application& to) { return std::make_shared<WinScene>(to); },
         "The piggy bank collects the coins of a won level"},
        {"Offers/Piggy bank, lost level", [](Engine::Application& to) { return ShowBelowLostLevel(to, Banks[1]); },
         "The piggy bank as an offer when the player is out of moves"},
        {"Offers/Piggy bank, lost level royal", [](Engine::Application& to) { return ShowBelowLostLevel(to, Banks[3]); },
         "The royal piggy bank as an offer when the player is out of moves"}};
    for (const std::string look : {"classic", "new"}) {
        for (const Bank& bank : Banks) {
            scenes.push_back({"Offers/Piggy bank, " + std::string(bank.name) + " " + look,
                              [&bank, look](Engine::Application& to) { return std::make_shared<BankScene>(to, bank, look); },
                              "The window that sells the collected coins"});
        }
    }
    return scenes;
}

}
