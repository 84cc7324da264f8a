#pragma once

#include "Modules/Ads/BaseAdElement.h"
#include "Modules/Ads/Mediation/FullscreenAd.h"

namespace Velmora::Ads::Mediation {

class FullscreenAdapter : public BaseAdElement, IAdElementListener {
public:
    FullscreenAdapter(Engine::Container& services, Networks& networks, AdElementType type)
        : BaseAdElement(services), m_networks(networks), m_type(type) {}

    AdElementType Type() const override { return m_type; }
    bool IsReady() const override { return m_element->IsReady(); }
    const AdElementInfo* ElementInfo() const override { return m_element->ElementInfo(); }
    Analytics::EventValues GetAdNeededAnalyticsParams(const std::string& placement) override {
        return m_element->GetAdNeededAnalyticsParams(placement);
    }
    std::vector<std::string> GetUnitIds() const override { return m_element->GetUnitIds(); }
    void PreInit(bool isFloorEnabled, const AdsFloorLogicConfig& config) override;
    void Init(IAdsInfoUpdateCallback& callback) override { m_element->Init(callback); }
    void OnApplicationLocaleChange(const std::string& languageCode) override {
        m_element->OnApplicationLocaleChange(languageCode);
    }

protected:
    // Returns null if the FloorType is not supported. Then there are no ads of this format.
    virtual std::unique_ptr<FloorLogic> MakeFloorLogic(const FullscreenAdContext& context) const;

private:
    std::string BaseUnitId() const override;
    void InternalLoad() override;
    void InternalShow() override { m_element->Show(); }
    Engine::Task<bool> InternalShowAsync() override { return m_element->ShowAsync(); }

    const AdsShowPayload& GetPayload() const override { return Payload(); }
    void AdElementRetryLoad() override { Load(); }
    void AdElementLoadFailed() override { OnLoadFailed(); }
    void AdElementLoadCompleted() override { OnLoadComplete(); }

    Networks& m_networks;
    const AdElementType m_type;
    FloorType m_floorType = FloorType::NoFloor;
    std::unique_ptr<IAdElementInvoker> m_element = std::make_unique<NullAdElementInvoker>();
};

class BannerAdapter : public BaseAdElement {
public:
    using BaseAdElement::BaseAdElement;

    AdElementType Type() const override { return AdElementType::Banner; }
    bool IsReady() const override { return m_isBannerReady; }
    const AdElementInfo* ElementInfo() const override { return m_info ? &*m_info : nullptr; }
    Analytics::EventValues GetAdNeededAnalyticsParams(const std::string& placement) override;
    std::vector<std::string> GetUnitIds() const override;
    void Init(IAdsInfoUpdateCallback& callback) override;
    void Hide() override;

private:
    std::string BaseUnitId() const override;
    void InternalLoad() override;
    void InternalShow() override;
    Engine::Task<bool> InternalShowAsync() override;
    void OnBannerAdLoadedEvent(const std::string& adUnitId, const Platform::MaxAdInfo& ad);

    Platform::MaxSdk& m_mediation = Get();
    IAdsInfoUpdateCallback* m_callback = nullptr;
    std::optional<AdElementInfo> m_info;
    bool m_isBannerReady = false;
    bool m_isShowed = false;
    std::vector<Engine::Subscription> m_listening;
};

}
