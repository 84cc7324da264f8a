#pragma once

#include "Engine/Records/Record.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Privacy/ConsentSdk.h"

namespace Velmora::Privacy {

using Platform::ConsentFormStatus;

enum class ConsentStatus : int32_t {
    NotInitialized,
    Pending,  // checking whether the player has to be asked
    Updated,  // the check is done; the consent form is shown if it is required
    Canceled,
    Success,
    Error,
};
ENUM_NAMES(ConsentStatus, NotInitialized, Pending, Updated, Canceled, Success, Error)

struct ConsentSettings {
    bool useTimeoutLogic = true;
    float timeoutSeconds = 4;  // for checking whether to ask; the player's answer has no time limit
    RECORD(ConsentSettings);
};

class IConsentService {
public:
    virtual ~IConsentService() = default;
    virtual ConsentStatus Status() const = 0;
    // Whether the player has to be asked, and whether they have answered.
    virtual ConsentFormStatus FormStatus() const = 0;
    virtual bool IsAdsAllowed() const = 0;
    // Asks the player if necessary, and ends after the answer. Returns Canceled if it takes too long to find out
    // whether the player has to be asked. If another call is still in progress, returns the current status at once.
    virtual Engine::Task<ConsentStatus> TryShow(bool isUserUnderAgeOfConsent, Engine::CancellationToken token = {}) = 0;
    // Forgets the answer, so that the player is asked again.
    virtual void Reset() = 0;
};

class ConsentService : public IConsentService {
public:
    ConsentService(Platform::ConsentSdk& sdk, const ConsentSettings& settings, Engine::Frame& frame,
                   Logging::ILogger& logger)
        : m_sdk(sdk), m_settings(settings), m_frame(frame), m_logger(logger) {}

    ConsentStatus Status() const override { return m_status; }
    ConsentFormStatus FormStatus() const override { return m_sdk.Status(); }
    bool IsAdsAllowed() const override { return m_sdk.CanRequestAds(); }
    Engine::Task<ConsentStatus> TryShow(bool isUserUnderAgeOfConsent, Engine::CancellationToken token) override;
    void Reset() override { m_sdk.Reset(); }

private:
    void OnInformation(const std::optional<std::string>& error);
    void Finish(const std::optional<std::string>& error);

    Platform::ConsentSdk& m_sdk;
    const ConsentSettings& m_settings;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;
    ConsentStatus m_status = ConsentStatus::NotInitialized;
};

}
