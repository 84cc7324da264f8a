#pragma once

#include <functional>
#include <string>
#include <thread>

namespace Platform {

// What the device's store says about the player's account.
struct StoreCountryAnswer {
    bool hasStore = true;  // otherwise there is nothing to say
    std::string countryCode;
    int32_t nativeStatus = 0;  // 0: it worked
    int32_t billingResponseCode = 0;
    std::string debugMessage;
};

class StoreCountryBridge {
public:
    virtual ~StoreCountryBridge() = default;

    // The answer comes once, and on any thread.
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
    bool isSlow = false;  // nothing is said before `GiveAnswer`
    int requests = 0;

private:
    std::function<void(const StoreCountryAnswer&)> m_asked;
};

}
