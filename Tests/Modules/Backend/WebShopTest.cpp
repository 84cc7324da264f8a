/*
 * Drives the web shop from both ends: a signed-in phone buys offers through
 * IAdditionalPaymentService, and the test plays the browser by sending requests to the checkout
 * page that the shop has opened. The listener may hear of an answer later than the page does, so
 * tests run the backend until an event arrives. InitializeAsync has to finish before a purchase
 * can open a page. Other tests start further servers on copied accounts, feed the shop page
 * addresses of their own, or replace the payment links with a scripted double that calls back from
 * another thread.
 */
#include <gmock/gmock.h>

#include "Engine/Files/Files.h"
#include "Modules/AdditionalPayment/AppChargeAdditionalPaymentService.h"
#include "Tests/Modules/Backend/Phone.h"

namespace Velmora::AdditionalPayment {
namespace {

using testing::ElementsAre;

// Keeps each payment event as a line of text and then throws. The throw belongs to the tests:
// orders must still be listed and later purchases must still work although the listener fails on
// each call.
struct Heard : IAdditionalPaymentListener {
    std::vector<std::string> events;
    void OnPaymentSuccess(const ProductData& product) override { Add("paid", product); }
    void OnPaymentFailed(const ProductData& product) override { Add("not paid", product); }
    void Add(std::string what, const ProductData& product) {
        // Added before the throw, so a test sees the event despite the failure. std::to_string
        // prints six decimals, which turns 4.99 into 4.990000.
        events.push_back(what + " " + product.offerId + " " + std::to_string(product.price) + " " + product.currencyCode);
        throw std::runtime_error("the listener fails");
    }
};

struct Customer {
    explicit Customer(TestBackend& testBackend, std::function<void(Engine::Container&)> change = {})
        : backend(testBackend), phone(testBackend) {
        phone.container->Instance<IAdditionalPaymentListener>(heard);
        phone.container->Instance<Platform::UrlOpener>(browser);
        phone.container->Get<Platform::WebShop::AppchargeConfig>().checkoutPublicKey = "a key";
        // Runs after the registrations above and before SignIn, so a test can replace a service
        // before the phone signs in.
        if (change) change(*phone.container);
        phone.SignIn();
    }

    void Initialize() { phone.Finish(shop().InitializeAsync({"1"}, {})); }
    CheckoutData Buy(std::string offer) { return phone.Finish(shop().PurchaseAsync(std::move(offer), {"f"}, {})); }
    std::string Page() { return browser.opened.back(); }
    // A single argument is the choice and not the page: Visit("pay") presses a button on the
    // newest page, and Visit() just loads it. A purchase must have opened a page before.
    std::string Visit(const std::string& choice = {}) { return Visit(Page(), choice); }
    // Opens a page, or presses the button `choice` on it.
    std::string Visit(const std::string& page, const std::string& choice) {
        // French has the implied quality 1, yet the first test expects a German page. The header
        // thus also covers the step to the next best language, de at 0.8 before en at 0.5.
        Engine::Web::Request request{.url = page, .headers = {{"Accept-Language", "fr, de;q=0.8, en;q=0.5"}}};
        if (!choice.empty()) {
            request.method = Engine::Web::Method::Post;
            request.headers.push_back({"Content-Type", "application/x-www-form-urlencoded"});
            request.body = "choice=" + choice;
        }
        return phone.Finish(phone.container->Get<Engine::Web::Client>().Send(std::move(request))).body;
    }
    std::vector<std::string> Orders() {
        std::vector<std::string> orders;
        const auto answer = phone.Finish(shop().CompletedTransactionAsync());
        // EXPECT_EQ and not ASSERT_EQ, because the ASSERT macros return without a value and do not
        // compile in a function that returns one.
        EXPECT_EQ(answer.status, DataStatus::Success);
        for (const OrderData& order : answer.orders) {
            EXPECT_EQ(order.paymentProductType, PaymentProductType::AppCharge);
            orders.push_back(order.product + " " + std::string(Engine::NameOf(order.paymentStatus)));
        }
        return orders;
    }

    IAdditionalPaymentService& shop() { return phone.container->Get<IAdditionalPaymentService>(); }

    TestBackend& backend;
    Heard heard;
    Platform::UrlOpenerStandIn browser;
    // Declared last and so destroyed first: heard and browser, which are registered in its
    // container, still exist while the phone shuts down.
    Phone phone;
};

TEST(WebShopTest, PaymentsReachTheListenerAndTheListOfOrders) {
    TestBackend backend;
    Customer customer(backend);
    const auto products = customer.phone.Finish(customer.shop().AllProductsAsync());
    const ProductData* offer = products.FindOffer("web_mediumcoinpack");
    ASSERT_TRUE(offer);
    EXPECT_FLOAT_EQ(offer->price, 4.99f);
    EXPECT_EQ(offer->priceInCents, 499);

    EXPECT_EQ(customer.Buy("web_mediumcoinpack").status, CheckoutStatus::OpenFailed) << "the shop has not been initialized";
    customer.Initialize();
    EXPECT_EQ(customer.Buy("nothing").status, CheckoutStatus::OpenFailed);
    const CheckoutData checkout = customer.Buy("web_mediumcoinpack");
    EXPECT_EQ(checkout.status, CheckoutStatus::Opened);
    EXPECT_GT(checkout.id, 0);
    EXPECT_THAT(customer.Visit(), testing::AllOf(testing::HasSubstr("lang=\"de\" data-state=\"initiate\""),
                                                 testing::HasSubstr("Mittleres Münzpaket"), testing::HasSubstr("$4.99")));
    EXPECT_TRUE(customer.Orders().empty());
    // The opened page counts as one order that is not completed. The two refused purchases above
    // have left none.
    EXPECT_EQ(customer.phone.Finish(customer.shop().NonCompletedTransactionAsync()).orders.size(), 1u);

    EXPECT_THAT(customer.Visit("pay"), testing::HasSubstr("data-state=\"success\""));
    EXPECT_TRUE(backend.live.RunUntil([&] { return !customer.heard.events.empty(); }));
    EXPECT_THAT(customer.Visit("cancel"), testing::HasSubstr("data-state=\"success\"")) << "only the first choice counts";
    EXPECT_THAT(customer.heard.events, ElementsAre("paid web_mediumcoinpack 4.990000 USD"));

    customer.Buy("web_largecoinpack");
    customer.Visit("cancel");
    EXPECT_TRUE(backend.live.RunUntil([&] { return customer.heard.events.size() == 2; }));
    EXPECT_EQ(customer.heard.events.back(), "not paid web_largecoinpack 9.990000 USD");
    // The newest order comes first, so the canceled large pack stands before the medium pack that
    // was bought earlier.
    EXPECT_THAT(customer.Orders(), ElementsAre("web_largecoinpack Canceled", "web_mediumcoinpack Success"));
}

TEST(WebShopTest, PaidOrdersAreListedUntilTheGameHasConfirmedThem) {
    auto backend = std::make_unique<TestBackend>();
    const auto settings = backend->settings;
    Customer customer(*backend);
    customer.Initialize();
    customer.Buy("web_mediumcoinpack");
    customer.Visit("pay");
    customer.Buy("web_largecoinpack");
    // Cutting off the address of the first server leaves the path with its leading slash, ready to
    // be put behind the address of another server.
    const std::string openPage = customer.Page().substr(backend->server.Url().size());

    // Settings for another server with a copy of the accounts.
    const auto copy = [&](const std::string& name, const std::string& text, const std::string& by) {
        std::string accounts = Engine::Files::Read(settings.accounts).value();
        // find returns 0 for an empty text, so without the first check `by` would be inserted at
        // the start of the file. A single match is replaced, and a text that does not occur leaves
        // the copy unchanged.
        if (const size_t place = accounts.find(text); !text.empty() && place != std::string::npos) {
            accounts.replace(place, text.size(), by);
        }
        auto next = settings;
        next.accounts = backend->folder / name / "accounts.json";
        Engine::Files::Write(next.accounts, accounts);
        return next;
    };
    std::vector<int64_t> paid;
    // Signs in a new phone on the given server and returns the states in the order of the list.
    // `given` holds the ids that the game confirms. It is a copy, so passing `paid` works even
    // though the loop may assign to `paid`.
    const auto ordersAt = [&](Platform::Backend::Server& server, std::vector<int64_t> given = {}) {
        Phone phone(*backend, "phone", server.Url());
        phone.SignIn();
        std::vector<PaymentStatus> statuses;
        for (const auto& order :
             phone.Finish(phone.container->Get<IAdditionalPaymentService>().CompletedTransactionAsync({}, given)).orders) {
            statuses.push_back(order.paymentStatus);
            if (order.paymentStatus == PaymentStatus::Success) paid = {order.id};
        }
        return statuses;
    };
    // Open orders expire when the backend restarts.
    Platform::Backend::Server next(copy("next", "", ""));
    EXPECT_THAT(ordersAt(next), ElementsAre(PaymentStatus::Expired, PaymentStatus::Success));
    EXPECT_THAT(customer.Visit(next.Url() + openPage, "pay"), testing::HasSubstr("data-state=\"expired\""));
    // In this copy, the paid order has already been listed on 700 days. The backend must still list the order, because
    // the game has not confirmed its id. The ids 1 and 2 belong to no order.
    Platform::Backend::Server muchLater(copy("later", "\"daysTold\":0", "\"daysTold\":700"));
    EXPECT_THAT(ordersAt(muchLater, {1, 2}), ElementsAre(PaymentStatus::Expired, PaymentStatus::Success));
    EXPECT_THAT(ordersAt(muchLater, paid), ElementsAre(PaymentStatus::Expired));
    // The confirmation is remembered: the paid order stays off the list without any ids, while the
    // expired one is still listed.
    EXPECT_THAT(ordersAt(muchLater), ElementsAre(PaymentStatus::Expired));
}

TEST(WebShopTest, APageMayStayOpenForHoursBeforeThePlayerPays) {
    TestBackend backend;
    Customer customer(backend);
    customer.Initialize();
    customer.Buy("web_mediumcoinpack");
    const std::string question = customer.Page().substr(backend.server.Url().size() + 1) + "/result";
    const double end = backend.live.clock.Seconds() + 30;
    // The number of questions stands in for the hours, so a limit of fewer than 2000 attempts
    // would show up here. The deadline makes the test fail instead of hang if the questions stop.
    while (backend.server.CallsTo(question) < 2000) {
        ASSERT_LT(backend.live.clock.Seconds(), end) << "the game no longer asks for the result";
        backend.live.frame.Run(10);
    }
    customer.Visit("pay");
    EXPECT_TRUE(backend.live.RunUntil([&] { return !customer.heard.events.empty(); }));
}

TEST(WebShopTest, OnlyPagesWithHttpsOrOfALocalBackendAreOpened) {
    TestBackend backend;
    Customer customer(backend);
    customer.Initialize();
    // The third address begins with the text of the backend's address, but the part before the @
    // is user information, so its host is example.com. Comparing just the beginning of the text
    // would let it through. Plain http is accepted for the local backend and refused for
    // pay.example.
    const std::pair<std::string, CheckoutStatus> addresses[] = {
        {"https://pay.example/1", CheckoutStatus::Opened},
        {backend.server.Url() + "/checkout/1", CheckoutStatus::Opened},
        {backend.server.Url() + "@example.com/", CheckoutStatus::OpenFailed},
        {"http://pay.example/1", CheckoutStatus::OpenFailed},
        {"file:///etc/passwd", CheckoutStatus::OpenFailed},
        {"--help", CheckoutStatus::OpenFailed},
        {"", CheckoutStatus::OpenFailed},
    };
    for (const auto& [address, status] : addresses) {
        // The address is pasted into the JSON as it is, so it must not contain quotes or
        // backslashes.
        backend.server.SimulateFault(
            {.route = "initiate",
             .status = 200,
             .body = R"({"data":{"id":5,"storeIdentifier":"s","parsedUrl":")" + address + R"("}})"});
        EXPECT_EQ(customer.Buy("web_mediumcoinpack").status, status) << address;
    }
}

struct ScriptedPaymentLinks : Platform::WebShop::PaymentLinksController {
    void Init(const std::string&, std::shared_ptr<Platform::WebShop::ICheckoutPurchase> callback) override {
        ++inits;
        // Stored before the throw, so the callback is there even after a failed Init.
        shop = std::move(callback);
        if (isBroken) throw std::runtime_error("broken");
    }
    void OpenCheckout(const std::string&, const std::string&) override {}
    template <class Call>
    void Say(Call call) {
        // join makes Say return after the call has ended, which keeps the captured references
        // valid. An exception leaving the thread would end the whole process, so what Heard throws
        // has to be caught inside the callback.
        std::thread([&] { call(*shop); }).join();
    }

    std::shared_ptr<Platform::WebShop::ICheckoutPurchase> shop;
    int inits = 0;
    bool isBroken = false;
};

TEST(WebShopTest, CallbacksOfTheShopCanComeAtAnyTimeAndOnAnyThread) {
    TestBackend backend;
    ScriptedPaymentLinks links;
    auto customer = std::make_unique<Customer>(
        backend, [&](Engine::Container& c) { c.Instance<Platform::WebShop::PaymentLinksController>(links); });
    auto& shop = customer->shop();
    using enum AdditionalPaymentInitializationState;

    links.isBroken = true;
    customer->Initialize();
    EXPECT_EQ(shop.PaymentInitializationState(), Failed);

    links.isBroken = false;
    Engine::CancellationSource impatient;
    Engine::Task<> first = shop.InitializeAsync({"1"}, impatient.Token());
    Engine::Task<> second = shop.InitializeAsync({"1"}, {});
    EXPECT_EQ(links.inits, 2) << "one failed initialization, and one that both calls share";
    // One of the two callers cancels, and the state turns to Failed although the other caller
    // shares the attempt and has not cancelled.
    impatient.Cancel();
    customer->phone.Finish(std::move(first));
    EXPECT_EQ(shop.PaymentInitializationState(), Failed);
    customer->phone.Finish(std::move(second));
    links.Say([](auto& callback) { callback.OnInitialized(); });
    EXPECT_EQ(shop.PaymentInitializationState(), Initialized) << "a callback after the cancellation still counts";

    backend.server.SimulateFault({.route = "initiate", .delaySeconds = 5});
    Engine::Task<CheckoutData> slow = shop.PurchaseAsync("web_mediumcoinpack", {}, {});
    EXPECT_EQ(customer->Buy("web_mediumcoinpack").status, CheckoutStatus::OpenFailed) << "only one checkout at a time";
    backend.server.EndFaults();
    EXPECT_EQ(customer->phone.Finish(std::move(slow)).status, CheckoutStatus::Opened);

    links.Say([](auto& callback) { callback.OnPurchaseFailed(nullptr, nullptr); });
    // Null arguments become an empty product: the missing offer id leaves two spaces in a row, the
    // price is 0, and the missing currency leaves a space at the end.
    EXPECT_THAT(customer->heard.events, ElementsAre("not paid  0.000000 "));
    customer.reset();
    // The customer and its listener are gone, but `links` still shares ownership of the callback.
    // The call must return without touching them.
    links.Say([](auto& callback) { callback.OnPurchaseSuccess(nullptr); });
}

}
}
