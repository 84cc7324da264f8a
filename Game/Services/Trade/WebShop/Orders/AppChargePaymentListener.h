#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Modules/AdditionalPayment/IAdditionalPaymentService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::WebShop::inline Orders {

// Receives payment results on any thread and fires its signals on the main thread.
class AppChargePaymentListener : public Velmora::AdditionalPayment::IAdditionalPaymentListener, Engine::ServiceUser {
public:
    using ProductData = Velmora::AdditionalPayment::ProductData;

    using ServiceUser::ServiceUser;

    Engine::Signal<const ProductData&> PaymentSucceeded;
    Engine::Signal<const ProductData&> PaymentFailed;

    void OnPaymentSuccess(const ProductData& product) override {
        m_logger.Information("IAP | {0} | OnPaymentSuccess - offerId: '{1}'", LogKey, product.offerId);
        Notify(&AppChargePaymentListener::PaymentSucceeded, product);
    }
    void OnPaymentFailed(const ProductData& product) override {
        m_logger.Warning("IAP | {0} | OnPaymentFailed - offerId: '{1}'", LogKey, product.offerId);
        Notify(&AppChargePaymentListener::PaymentFailed, product);
    }

private:
    static constexpr const char* LogKey = "AC | AppChargePaymentListener";

    void Notify(Engine::Signal<const ProductData&> AppChargePaymentListener::* signal, const ProductData& product) {
        m_frame.Post([this, life = std::weak_ptr(m_life), signal, product] {
            if (life.lock()) (this->*signal).Fire(product);
        });
    }

    Engine::Frame& m_frame = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    const std::shared_ptr<int> m_life = std::make_shared<int>();
};

}
