#pragma once

#include <functional>
#include <string>
#include <thread>

namespace Platform {

// The store's answer about the country of the player's account.
struct StoreCountryAnswer {
    bool hasStore = true;  // false: the device has no store, and the rest is not set
    std::string countryCode;
    int32_t nativeStatus = 0;  // 0: success
    int32_t billingResponseCode = 0;
    std::string debugMessage;
};

class StoreCountryBridge {
public:
    virtual ~StoreCountryBridge() = default;

    // Calls `onStoreCountryResolved` once, on any thread, unless the request is cancelled.
    virtual void GetStoreCountryCode(std::function<void(const StoreCountryAnswer&)> onStoreCountryResolved) = 0;
    virtual void CancelCurrentRequest() = 0;
};

class StoreCountryStandIn : public StoreCountryBridge {
public:
    void GetStoreCountryCode(std::function<void(const StoreCountryAnswer&)> onStoreCountryResolved) override {
        ++requests;
        m_asked = std::move(onStoreCountryResolved);
        if (!isSlow) GiveAnswer();
    }
    void CancelCurrentRequest() override { m_asked = nullptr; }

    void GiveAnswer() {
        if (m_asked) std::thread([this] { m_asked(answer); }).join();
        m_asked = nullptr;
    }

    StoreCountryAnswer answer{.countryCode = "US"};
    bool isSlow = false;  // answers only when `GiveAnswer` is called
    int requests = 0;

private:
    std::function<void(const StoreCountryAnswer&)> m_asked;
};

}
