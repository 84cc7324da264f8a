#include "Game/Gallery/Scenes/OfferScenes.h"

#include "Game/Gallery/LocalBundle.h"
#include "Game/Gallery/StandIns/WebShopStandIns.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Offers/OffersOnRevive.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Revive/IRevivePopupFooterBoxService.h"

namespace Game::Gallery::inline Scenes {

using Velmora::FeatureAssets::AssetAddress;

namespace {

struct BirthdayOffer {
    explicit BirthdayOffer(Engine::Application& application)
        : skin(application, "birthday_cake", AssetAddress("BirthdayOfferSkin", "cake")), stage(application) {
        const auto& edition = stage.Services().Get<Services::Configuration::BirthdayOfferConfig>().editions.at(0);
        const auto& pictures = edition.offerTypes.at(0).contents.at(0).assets;
        stage.Open(Services::Windows::GameWindowsNames::BirthdayOfferPopup,
                   Services::Windows::BirthdayOfferPopupPayload{.editionId = edition.id,
                                                                .headerTemplate = pictures.popupHeaderAssetKey,
                                                                .illustrationTemplate = pictures.popupIllustrationAssetKey});
        stage.Services().Get<LiveOps::BirthdayOffer::BirthdayOfferLifecycleController>().Notifier().TimerStart.Fire(
            std::chrono::hours(22));
    }
    LocalBundle skin;
    WindowStage stage;
};

struct StarterOfferFooter : Services::Revive::IRevivePopupFooterBoxService {
    Engine::Task<Services::Revive::ReviveFooterBoxContent> TryGetFooterBoxDataAsync(Services::Revive::ReviveFooterContext,
                                                                                    std::string) override {
        using enum Services::Rewards::RewardType;
        Services::Revive::StarterOfferFooterPayload box;
        box.rewards = {{Coins, 3000}, {Joker, 2}, {Hint, 3}, {InfiniteLives, 3600}};
        box.localizedPrice = "$0.99";
        box.inAppInitialized = true;
        box.notifier = &notifier;
        box.discountTag = 60;
        box.mainRewardType = Coins;
        box.mainRewardIcon = "coins";
        box.mainRewardAmountText = "3 000";
        co_return {{std::move(box)}};
    }
    void Activate(const Services::Revive::ReviveFooterBoxContent&) override {
        notifier.TimerStart.Fire(std::chrono::hours(22));
    }
    Services::Offers::GameplayOfferNotifier notifier;
};

std::shared_ptr<void> ShowStarterOfferBox(Engine::Application& application) {
    application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", "classic"}});
    auto stage = std::make_shared<WindowStage>(application, [](Engine::Container& services) {
        Register<StarterOfferFooter, Services::Revive::IRevivePopupFooterBoxService>(services);
    });
    stage->Open(Services::Windows::GameWindowsNames::LoseWindow);
    return stage;
}

std::shared_ptr<void> ShowStarterOffer(Engine::Application& application, bool hasTwoPrices, bool isNew) {
    application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", isNew ? "new" : "classic"}});
    auto stage = std::make_shared<WindowStage>(application);
    stage->Services().Get<WebShopProviderStandIn>().isOpen = hasTwoPrices;
    auto& save = stage->Services().Get<Services::Saves::UserDataService>().Data<Services::Saves::StarterOfferData>();
    // The pack of offer type 1 is cheaper in the web shop, so its window shows two prices.
    save.offerType = hasTwoPrices ? 1 : 0;
    save.contentId = stage->Services()
                         .Get<Services::Configuration::StarterOfferConfig>()
                         .offerTypes.at(hasTwoPrices ? 1 : 0)
                         .contents.back()
                         .contentId;
    stage->Open(Velmora::Windows::WindowId{isNew ? "StarterOfferPopup_NewUi" : "StarterOfferPopup"},
                Services::Windows::StarterOfferPopupPayload{.placement = "main"});
    stage->Services().Get<Services::Offers::IStarterOfferOnRevive>().Notifier().TimerStart.Fire(
        std::chrono::minutes(23 * 60 + 41));
    return stage;
}

}

Scene BirthdayOfferScene() {
    return {"Gallery/BirthdayOffer", [](Engine::Application& application) -> std::shared_ptr<void> {
                application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", "classic"}});
                return std::make_shared<BirthdayOffer>(application);
            }};
}

std::vector<Scene> StarterOfferScenes() {
    std::vector<Scene> scenes{{"Offers/Starter pack, below a lost level", ShowStarterOfferBox}};
    for (const bool hasTwoPrices : {false, true}) {
        for (const bool isNew : {false, true}) {
            scenes.push_back(
                {std::string("Offers/Starter pack, ") + (hasTwoPrices ? "two prices" : "one price") +
                     (isNew ? ", new look" : ""),
                 [=](Engine::Application& application) { return ShowStarterOffer(application, hasTwoPrices, isNew); }});
        }
    }
    return scenes;
}

}
