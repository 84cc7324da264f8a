#include <gtest/gtest.h>

#include "Engine/Records/AJson.h"
#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Popups/NoInternetPopupService.h"
#include "Game/Services/Player/Economy/LevelRefund.h"
#include "Game/Services/Player/Revive/ReviveInstaller.h"
#include "Game/Services/Player/Revive/ReviveMovesOffer.h"
#include "Game/Services/Player/Revive/RevivePopupFooterBoxService.h"
#include "Game/Services/Trade/Ads/InstantAds.h"
#include "Game/Shop/ReviveOfferProducts.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Services::Revive {
namespace {

using enum ReviveOfferType;

TEST(ReviveMovesOfferTest, MovesAreRoundedUpToAMultipleOfFiveAndLimited) {
    const auto moves = [](float coefficient, int32_t cards, int32_t atMost) {
        return CalculateReviveMoves({.reviveOfferMovesCoefficient = coefficient, .reviveOfferLimitMoves = atMost}, cards);
    };
    EXPECT_EQ(moves(1.5f, 13, 50), 20);
    EXPECT_EQ(moves(1.5f, 13, 15), 15);
    EXPECT_EQ(moves(1, 10, 50), 10);
    EXPECT_EQ(moves(1, 11, 50), 15);
}

struct Network : InternetReachability::IInternetReachabilityProvider, InternetReachability::IServerReachabilityProvider {
    bool isOnline = true;
    bool IsReachable() const override { return isOnline; }
    Engine::Task<bool> IsServerReachable(Engine::CancellationToken) override { co_return isOnline; }
};

struct ReviveOfferTest : testing::Test {
    Network network;
    TestPlayer player{[this](Engine::Container& container) {
        using namespace InternetReachability;
        container.Instance(network).As<IInternetReachabilityProvider>();
        container.Single<OnlineActionHandler>([this](Engine::Container& c) {
            return std::make_unique<OnlineActionHandler>(network, network, c.Get<INoInternetPopupService>(),
                                                         c.Get<Engine::Frame>(), c.Get<Velmora::Logging::IGlobalLogger>());
        });
        InstallRevive(container);
    }};
    Configuration::RevivesMovesOfferConfig& config = player.Get<Configuration::RevivesMovesOfferConfig>();
    Saves::UserData& data = player.Get<Saves::UserDataService>().Data();
    IReviveMovesOfferService& offer = player.Get<IReviveMovesOfferService>();
    IRevivePopupFooterBoxService& footer = player.Get<IRevivePopupFooterBoxService>();
    Purchases::ClosedStore& store = player.Get<Purchases::ClosedStore>();
    Ads::InstantAds& ads = player.Get<Ads::InstantAds>();

    bool isPlaying = true;
    int32_t moves = 0;
    Engine::Subscription level =
        player.Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<LayerCommunication::AddExtraMovesEvent>(
            [this](const auto& event) {
                if (!isPlaying) return;
                event.onTaken();
                moves += event.movesCount;
            });

    ReviveOfferTest() {
        config = {.enable = true,
                  .minLevel = 12,
                  .notPaidReviveOfferTypeRv = true,
                  .reviveOfferAmountCoins = 3000,
                  .reviveOfferCoinsCost = 300,
                  .reviveOfferMovesCoefficient = 1,
                  .reviveOfferMinMoves = 2,
                  .reviveOfferLimitMoves = 50,
                  .reviveOfferCooldown = 30,
                  .reviveOfferDayLimitShow = 3,
                  .inApStoreKey = "reviveoffer1"};
    }
    std::optional<ReviveMovesOfferFooterPayload> Open(
        int32_t cards = 8, ReviveBoxCallingSource source = ReviveBoxCallingSource::OutOfMovesPopup) {
        offer.ReInitializeOfferStatus();
        const auto content = footer.TryGetFooterBoxDataAsync({"out_of_moves", source, 400, cards}, "out_of_moves").Take();
        if (!content.HasItems()) return std::nullopt;
        return std::get<ReviveMovesOfferFooterPayload>(content.items[0]);
    }
    void Buy(const ReviveMovesOfferFooterPayload& box) {
        box.notifier->PurchaseRequested.Fire(box.placement);
        player.Wait(1);
    }
};

TEST_F(ReviveOfferTest, TheOfferIsShownOnlyIfItsConditionsAreMet) {
    EXPECT_FALSE(Open(2)) << "too few cards are left";
    EXPECT_FALSE(Open(8, ReviveBoxCallingSource::NoMovesPopup));
    config.minLevel = 13;
    EXPECT_FALSE(Open());
    config.minLevel = 12;
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(Open());
    EXPECT_FALSE(Open()) << "at most three times a day";
    player.clock.SetUtcNow(player.clock.UtcNow() + std::chrono::days(1));
    EXPECT_TRUE(Open());
}

TEST_F(ReviveOfferTest, MovesCanBePaidWithAnAdOrCoins) {
    int closed = 0, shops = 0;
    const auto onContinue = offer.ContinueGameRequested.Subscribe([&] { ++closed; });
    const auto onShop = offer.ShopRequested.Subscribe([&] { ++shops; });
    auto box = Open();
    EXPECT_EQ(box->offerType, RewardedVideoMoves);
    EXPECT_EQ(box->rewardAmount, 10);
    ads.isWatched = false;
    Buy(*box);
    EXPECT_EQ(moves, 0);
    ads.isWatched = true;
    Buy(*box);
    EXPECT_EQ(moves, 10);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(Open()) << "after a purchase, the offer is hidden for 30 seconds";

    player.Wait(30);
    config.notPaidReviveOfferTypeRv = false;
    box = Open();
    EXPECT_EQ(box->offerType, CoinsMoves);
    data.userProgress.coinsCount = 400;
    Buy(*box);
    EXPECT_EQ(data.userProgress.coinsCount, 100);
    EXPECT_EQ(moves, 20);
    Buy(*box);
    EXPECT_EQ(moves, 20);
    EXPECT_EQ(shops, 1);
}

TEST_F(ReviveOfferTest, CoinsPaidForMovesAreRefundedIfTheLevelIsDiscarded) {
    auto& level = player.Get<Levels::Progress::LevelSaveProgressService>();
    const auto coinsAfterRefund = [&] {
        player.Get<Economy::LevelRefund>().Refund("change_locale", "settings");
        return data.userProgress.coinsCount;
    };
    config.notPaidReviveOfferTypeRv = false;
    data.userProgress.coinsCount = 400;
    Buy(*Open());
    EXPECT_EQ(data.userProgress.coinsCount, 100);
    // The game is closed and opened again.
    level.Data() = Engine::AJson::Deserialize<Levels::Progress::LevelProgressData>(Engine::AJson::Serialize(level.Data()));
    EXPECT_EQ(coinsAfterRefund(), 400);
    level.ResetSessionCounters();
    EXPECT_EQ(coinsAfterRefund(), 400) << "nothing has been paid in the new level";
}

TEST_F(ReviveOfferTest, WithoutANetworkAPopupOpensInsteadOfTheAd) {
    network.isOnline = false;
    Buy(*Open());
    EXPECT_TRUE(player.IsOpen(Popups::NoInternetPopupService::RegistrationId));
    EXPECT_TRUE(ads.shown.empty());
}

TEST_F(ReviveOfferTest, BoughtMovesAreAddedToTheLevelOrKeptForTheNextOne) {
    Shop::ReviveMovesOfferProcessor processor(config, player.Get<Saves::UserDataService>());
    const Shop::ReviveOfferContentSearcher content(config, offer);
    config.notPaidReviveOfferTypeRv = false;
    config.overrideStorePurchase = true;
    auto box = Open();
    EXPECT_EQ(box->offerType, InAppMoves);
    EXPECT_EQ(content.GetPackContent("reviveoffer2")[0].type, Rewards::RewardType::ReviveMoves);
    Buy(*box);
    EXPECT_EQ(store.lastProduct, "reviveoffer1");
    EXPECT_FALSE(offer.TryGetPendingReviveMoves().hasPendingReviveMoves) << "the purchase was cancelled";

    config.reviveOfferTypeCoins = true;
    EXPECT_EQ(content.GetPackContent("reviveoffer1")[0].amount, 3000);
    processor.GiveReward("com.velmoragames.quillbrook.reviveoffer1", "out_of_moves", true);
    EXPECT_FALSE(offer.TryGetPendingReviveMoves().hasPendingReviveMoves) << "the purchase contained no moves";

    config.reviveOfferTypeCoins = false;
    isPlaying = false;
    store.isOpen = true;
    Buy(*box);
    const auto pending = offer.TryGetPendingReviveMoves();
    EXPECT_TRUE(pending.hasPendingReviveMoves);
    EXPECT_EQ(pending.pendingReviveMovesCount, 10);
    offer.TryResetPendingReviveMoves();
    EXPECT_FALSE(offer.TryGetPendingReviveMoves().hasPendingReviveMoves);

    isPlaying = true;
    processor.GiveReward("reviveoffer1", "out_of_moves", true);
    Buy(*box);
    EXPECT_EQ(moves, 10);
    EXPECT_FALSE(offer.TryGetPendingReviveMoves().hasPendingReviveMoves);
}

TEST_F(ReviveOfferTest, MovesThatAreKeptForALevelSurviveAnotherPurchase) {
    config.notPaidReviveOfferTypeRv = false;
    config.overrideStorePurchase = true;
    isPlaying = false;
    store.isOpen = true;
    Buy(*Open());
    isPlaying = true;
    config.overrideStorePurchase = false;
    player.Wait(30);
    data.userProgress.coinsCount = 300;
    Buy(*Open());
    EXPECT_EQ(moves, 10) << "moves bought with coins are added at once";
    EXPECT_EQ(offer.TryGetPendingReviveMoves().pendingReviveMovesCount, 10) << "moves from the store are still kept";

    config.overrideStorePurchase = true;
    player.Wait(30);
    store.lastProduct.clear();
    Buy(*Open());
    EXPECT_EQ(moves, 20);
    EXPECT_EQ(store.lastProduct, "") << "the kept moves are used before the player has to pay again";
    EXPECT_FALSE(offer.TryGetPendingReviveMoves().hasPendingReviveMoves);
}

TEST_F(ReviveOfferTest, AStartedStorePurchaseIsReportedToAnalytics) {
    player.Get<Velmora::Analytics::AnalyticsCoreSettings>().invokedEventInfo = true;
    int clicks = 0;
    const auto listening = player.Get<Velmora::Analytics::IAnalyticsEventInfoInvoker>().EventInvoked.Subscribe(
        [&](const auto& event) { clicks += event.name == "iap_buy_click"; });
    config.notPaidReviveOfferTypeRv = false;
    config.overrideStorePurchase = true;
    Buy(*Open());
    EXPECT_EQ(clicks, 1);
}

TEST_F(ReviveOfferTest, AnOrderThatArrivesAfterARestartIsReportedWithTheNumberOfShows) {
    player.Get<Velmora::Analytics::AnalyticsCoreSettings>().invokedEventInfo = true;
    std::string click;
    const auto listening = player.Get<Velmora::Analytics::IAnalyticsEventInfoInvoker>().EventInvoked.Subscribe(
        [&](const auto& event) { click += event.name == "g_popup_click" ? Analytics::WriteContext(event.parameters) : ""; });
    config.notPaidReviveOfferTypeRv = false;
    config.overrideStorePurchase = true;
    data.offerShowIterationData.entries = {{"com.velmoragames.quillbrook.reviveoffer1", "moves_offer_iap", 3}};
    store.OnPurchaseCompleted.Fire("reviveoffer1", true);
    EXPECT_NE(click.find("\"offer_iteration\":3"), std::string::npos) << click;
}

struct AnyOffer : IReviveFooterBoxProvider {
    explicit AnyOffer(std::string name) : id(std::move(name)) {}
    std::string_view Id() const override { return id; }
    bool CanShow(const ReviveFooterContext&) override { return canShow; }
    Engine::Task<std::optional<ReviveFooterBox>> CreateDataAsync(std::string) override {
        if (!hasData) co_return std::nullopt;
        PiggyBankFooterPayload box;
        box.iconTemplate = id;
        co_return box;
    }
    void Activate() override { ++activations; }
    std::string id;
    bool canShow = true, hasData = true;
    int activations = 0;
};

TEST(RevivePopupFooterBoxServiceTest, TheAvailableOfferWithTheHighestPriorityIsShown) {
    AnyOffer piggy("piggy_bank"), moves("moves_offer"), starter("starter_offer");
    Configuration::ReviveBottomBoxConfig config{
        .boxContent = {{"piggy_bank", 10}, {"unknown", 90}, {"moves_offer", 20}, {"starter_offer", 20}}};
    RevivePopupFooterBoxService service(config, {&piggy, &moves, &starter});
    const auto shown = [&] {
        const auto content = service.TryGetFooterBoxDataAsync({}, "").Take();
        service.Activate(content);
        std::string ids;
        for (const auto& item : content.items) ids += std::get<PiggyBankFooterPayload>(item).iconTemplate + " ";
        return ids;
    };
    int hidden = 0;
    const auto onHidden = service.FooterHidden.Subscribe([&] { ++hidden; });
    EXPECT_EQ(shown(), "moves_offer ");
    moves.hasData = false;
    EXPECT_EQ(shown(), "starter_offer ");
    moves.Hidden.Fire();
    EXPECT_EQ(hidden, 0) << "the moves offer is no longer shown";
    starter.Hidden.Fire();
    starter.Hidden.Fire();
    EXPECT_EQ(hidden, 1);
    service.hasPaginator = true;
    moves.hasData = true;
    EXPECT_EQ(shown(), "moves_offer starter_offer piggy_bank ");
    EXPECT_EQ(piggy.activations, 1);
}

}
}
