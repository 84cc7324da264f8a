#pragma once

#include <functional>
#include <set>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Platform/Ads/MaxSdk.h"

namespace Platform {

// Replaces the mediation when there are no ad networks. `screen` shows the ads. `supply` can make them fail.
class MaxStandIn : public MaxSdk {
public:
    enum class Supply : uint8_t {
        Plenty,
        None,    // no ad is ever loaded
        Broken,  // ads are loaded but cannot be shown
    };

    explicit MaxStandIn(Engine::Frame& frame) : m_frame(frame), m_work(frame.Errors()) {}

    Supply supply = Supply::Plenty;
    double loadSeconds = 0.5;
    // Shows an ad and returns whether the player watched it to the end. If `screen` is not set, every ad counts as
    // watched at once.
    std::function<Engine::Task<bool>(bool isRewarded)> screen;
    // Called by ShowMediationDebugger.
    std::function<void()> debugger;

    bool isBannerShown = false;
    std::optional<bool> hasConsent;
    std::vector<std::string> adUnitIds;

    void SetUserId(const std::string&) override {}
    void SetHasUserConsent(bool isGiven) override { hasConsent = isGiven; }
    void SetExtraParameter(const std::string&, const std::string&) override {}
    void InitializeSdk(const std::vector<std::string>& ids) override;
    std::string CountryCode() const override { return "DE"; }
    bool IsTablet() const override { return false; }

    void SetInterstitialExtraParameter(const std::string&, const std::string&, const std::string&) override {}
    void SetRewardedAdExtraParameter(const std::string&, const std::string&, const std::string&) override {}
    void SetInterstitialLocalExtraParameter(const std::string&, const std::string&, const PreBidAnswer&) override {}
    void SetRewardedAdLocalExtraParameter(const std::string&, const std::string&, const PreBidAnswer&) override {}
    void SetBannerLocalExtraParameter(const std::string&, const std::string&, const PreBidAnswer&) override {}

    bool IsInterstitialReady(const std::string& id) const override { return m_interstitials.ready.contains(id); }
    bool IsRewardedAdReady(const std::string& id) const override { return m_rewarded.ready.contains(id); }
    void LoadInterstitial(const std::string& id) override { m_work.Run(Load(m_interstitials, id)); }
    void LoadRewardedAd(const std::string& id) override { m_work.Run(Load(m_rewarded, id)); }
    void ShowInterstitial(const std::string& id, const std::string& placement, const std::string&) override {
        m_work.Run(Show(m_interstitials, id, placement));
    }
    void ShowRewardedAd(const std::string& id, const std::string& placement, const std::string&) override {
        m_work.Run(Show(m_rewarded, id, placement));
    }

    void CreateBanner(const std::string& id, MaxBannerPosition) override { m_work.Run(Load(m_banners, id)); }
    void SetBannerExtraParameter(const std::string&, const std::string&, const std::string&) override {}
    void ShowBanner(const std::string&) override { isBannerShown = true; }
    void HideBanner(const std::string&) override { isBannerShown = false; }
    void ShowMediationDebugger() override {
        if (debugger) debugger();
    }

private:
    struct Format {
        const char* name;
        AdCallbacks& callbacks;
        std::set<std::string> ready;
    };

    MaxAdInfo Describe(const Format& format, const std::string& id, const std::string& placement = {}) const;
    Engine::Task<> Load(Format& format, std::string id);
    Engine::Task<> Show(Format& format, std::string id, std::string placement);

    Engine::Frame& m_frame;
    Format m_interstitials{"INTER", interstitial, {}};
    Format m_rewarded{"REWARDED", rewarded, {}};
    Format m_banners{"BANNER", banner, {}};
    Engine::TaskScope m_work;
};

}
