#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Tasks/Task.h"

// A second way to pay besides the device's store: offers are paid for on a page in the browser.
namespace Velmora::AdditionalPayment {

enum class AdditionalPaymentInitializationState : int32_t { None, InProgress, Initialized, Failed };
ENUM_NAMES(AdditionalPaymentInitializationState, None, InProgress, Initialized, Failed)

struct AdditionalPaymentConfig {
    std::string userId;
};

enum class DataStatus : int32_t { None, Success, Failed };
ENUM_NAMES(DataStatus, None, Success, Failed)

struct ProductData {
    std::string offerId;
    float price = 0;
    float priceInCents = 0;
    std::string currencyCode;
    std::string countryCode;
    std::string orderId;  // only in callbacks of IAdditionalPaymentListener, where it may also be empty
    RECORD(ProductData);
};

struct ProductsData {
    std::vector<ProductData> offers;
    DataStatus status = DataStatus::None;

    const ProductData* FindOffer(std::string_view offerId) const;
};

enum class CheckoutStatus : int32_t { None, Opened, OpenFailed };
ENUM_NAMES(CheckoutStatus, None, Opened, OpenFailed)

struct CheckoutData {
    int64_t id = 0;
    std::string product;
    CheckoutStatus status = CheckoutStatus::OpenFailed;
};

struct PurchaseInfo {
    std::string firebaseId;  // may be empty
};

enum class PaymentStatus : int32_t {
    None,
    Initiate,
    Success,
    Failed,
    Pending,
    Canceled,
    CanceledBySystem,
    Expired,
    Killed,
    Refunded,
    Revoked
};
ENUM_NAMES(PaymentStatus, None, Initiate, Success, Failed, Pending, Canceled, CanceledBySystem, Expired, Killed, Refunded,
           Revoked)

enum class PaymentProductType : int32_t { None, Consumable, NonConsumable, AutoRenewing, NonRenewing, AppCharge };

struct OrderData {
    int64_t id = 0;
    PaymentStatus paymentStatus = PaymentStatus::None;
    std::string product;  // the id of the offer
    PaymentProductType paymentProductType = PaymentProductType::None;
    std::string createdAt;
    std::string storeIdentifier;
    std::string storeIdentifierOriginal;
};

struct OrdersData {
    std::vector<OrderData> orders;
    DataStatus status = DataStatus::None;
};

class IAdditionalPaymentService {
public:
    virtual ~IAdditionalPaymentService() = default;

    virtual AdditionalPaymentInitializationState PaymentInitializationState() const = 0;
    // Call it after the player has signed in. It ends when the state is `Initialized` or `Failed`.
    virtual Engine::Task<> InitializeAsync(AdditionalPaymentConfig config, Engine::CancellationToken token = {}) = 0;
    // Opens the page on which the player pays for an offer. The result is `OpenFailed` if the page could not be opened,
    // for example because another page is being opened or because the state is not `Initialized`. The
    // IAdditionalPaymentListener gets the result of the payment, and CompletedTransactionAsync lists the order
    // afterwards.
    virtual Engine::Task<CheckoutData> PurchaseAsync(std::string product, PurchaseInfo purchaseInfo,
                                                     Engine::CancellationToken token = {}) = 0;

    // Returns the orders that are no longer open, whether they were paid or not. `given` are the ids of orders whose
    // products the player has received. Pass an id only after the received products were saved on the disk, because the
    // backend may leave these orders out of later answers.
    virtual Engine::Task<OrdersData> CompletedTransactionAsync(Engine::CancellationToken token = {},
                                                               std::vector<int64_t> given = {}) = 0;
    virtual Engine::Task<OrdersData> NonCompletedTransactionAsync(Engine::CancellationToken token = {}) = 0;
    virtual Engine::Task<ProductsData> AllProductsAsync(Engine::CancellationToken token = {}) = 0;
};

// Receives the results of payments, on any thread.
class IAdditionalPaymentListener {
public:
    virtual ~IAdditionalPaymentListener() = default;
    virtual void OnPaymentSuccess(const ProductData& product) = 0;
    virtual void OnPaymentFailed(const ProductData& product) = 0;
};

}
