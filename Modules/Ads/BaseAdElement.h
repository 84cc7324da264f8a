#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Modules/Ads/AdsStatesService.h"
#include "Modules/Ads/DependedNetworks.h"
#include "Modules/Ads/IAdsElement.h"
#include "Modules/Logging/ModuleLoggers.h"

namespace Velmora::Ads {

class AdElementRetryProvider {
public:
    explicit AdElementRetryProvider(Engine::Frame& frame) : m_frame(frame) {}

    // Returns false at once if another wait is under way.
    Engine::Task<bool> TryWaitRetryLoading();
    void ResetRetry();

private:
    static constexpr int32_t LongestExponent = 6;

    Engine::Frame& m_frame;
    int32_t m_currentLoadingTriesCount = 0;
    bool m_isRetryAwaitingStarted = false;
};

class BaseAdElement : public IAdsElement, protected Engine::ServiceUser {
public:
    explicit BaseAdElement(Engine::Container& services);

    void PreInit(bool, const AdsFloorLogicConfig& config) override { m_floorConfig = config; }
    void OnApplicationLocaleChange(const std::string&) override {}
    void Load() final;
    Engine::Task<bool> ShowAsync(AdsShowPayload payload) final;
    void Show(AdsShowPayload payload) final;
    void Hide() override {}

protected:
    // The id of the ad unit that is passed to the pre-bid network.
    virtual std::string BaseUnitId() const = 0;
    virtual void InternalLoad() { m_states.SetState(Type(), AdsStates::Loading); }
    virtual void InternalShow() = 0;
    virtual Engine::Task<bool> InternalShowAsync() = 0;

    // Derived classes call one of these when an ad was loaded or could not be loaded. A failed load is repeated after a
    // while, without another bid.
    void OnLoadComplete();
    void OnLoadFailed();

    const AdsShowPayload& Payload() const { return m_payload; }
    const AdsFloorLogicConfig& FloorConfig() const { return m_floorConfig; }
    AdsStatesService& States() const { return m_states; }

private:
    AdsStatesService& m_states = Get();
    Logging::IAdsLogger& m_logger = Get();
    AdsShowPayload m_payload;
    AdsFloorLogicConfig m_floorConfig;
    bool m_isLoadingStarted = false;
    AdElementRetryProvider m_retry;
    Engine::TaskScope m_work;
};

}
