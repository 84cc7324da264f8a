#pragma once

#include "Engine/Interface/ParticleImage.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/TopBar/HoodCounterPresenter.h"

namespace Game::TopBar {

using Services::LayerCommunication::InvokeSource;
using Services::TopBar::HoodCounterPresenter;
using Services::TopBar::HoodCounterView;

class HoodCoinsCounterView : public HoodCounterView {
public:
    // If false, new numbers appear at once.
    bool animationEnabled = true;

    void Initialize() override;
    void Release() override;
    void SetValue(int32_t value) override { SetValue(value, true); }
    void SetValue(int32_t value, bool needToAnimate);
    // The value that was set last. An animation may still be counting up to it.
    int32_t Value() const { return m_value; }

    void StartCoinAnimation() { ActivateParticle(true); }
    void StopCoinAnimation() { ActivateParticle(false); }
    void ActivateParticle(bool active) {
        m_sparks->SetActive(active);
        SetGlowing(active);
    }
    // Call this when one of `count` flying coins has landed. Each coin raises the number by an equal part.
    void OnCoinLanded(int32_t count);
    // Pass true while coins land, so that the icon bounces. Pass false after the last one. The number then counts to
    // its final value.
    void SetAddCoinsActive(bool isActive);

protected:
    void OnDestroy() override { m_counting.End(); }

private:
    Engine::Task<> CountTo(int32_t value, double seconds);
    void CountLanded();

    Velmora::Windows::Control<Engine::Animator> m_coin{this, "Icon"};
    Velmora::Windows::Control<Engine::Object> m_sparks{this, "Sparks"};
    int32_t m_shown = 0;
    int32_t m_value = 0;   // number that is shown in the end
    int32_t m_before = 0;  // number that was shown when m_value was set
    int32_t m_landedCoins = 0;
    int32_t m_landing = 0;  // total number of flying coins, including landed ones
    Engine::Task<> m_counting;
};

class HoodCoinsCounterPresenter : public HoodCounterPresenter<HoodCoinsCounterView> {
public:
    using HoodCounterPresenter::HoodCounterPresenter;
    void Initialize() override;

private:
    void OnShopPressed();
    void OpenShop();

    std::string m_shopPlacement = "main";
    InvokeSource m_invokeSource = InvokeSource::None;
};

}
