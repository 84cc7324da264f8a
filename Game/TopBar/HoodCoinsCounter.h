#pragma once

#include "Engine/Interface/ParticleImage.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/TopBar/HoodCounterPresenter.h"

namespace Game::TopBar {

using Services::LayerCommunication::InvokeSource;
using Services::TopBar::HoodCounterPresenter;
using Services::TopBar::HoodCounterView;

// The player's coins. It counts up to a new number, and shines while coins fly to it.
class HoodCoinsCounterView : public HoodCounterView {
public:
    // Without it every number is there at once.
    bool animationEnabled = true;

    void Initialize() override;
    void Release() override;
    void SetValue(int32_t value) override { SetValue(value, true); }
    void SetValue(int32_t value, bool needToAnimate);

    // Light and sparks, from the first coin that sets out to the last one that lands.
    void StartCoinAnimation() { ActivateParticle(true); }
    void StopCoinAnimation() { ActivateParticle(false); }
    void ActivateParticle(bool active) {
        m_sparks->SetActive(active);
        SetGlowing(active);
    }
    // One of `count` coins has landed. The number comes as far as they have, and is right with the last one.
    void LandCoin(int32_t count);
    // It hops for as long as coins land.
    void SetAddCoinsActive(bool isActive);

protected:
    void OnDestroy() override { m_counting.End(); }

private:
    Engine::Task<> CountTo(int32_t value, double seconds);
    void CountLanded();

    Velmora::Windows::Control<Engine::Animator> m_coin{this, "Icon"};
    Velmora::Windows::Control<Engine::Object> m_sparks{this, "Sparks"};
    int32_t m_shown = 0;
    int32_t m_value = 0;   // what it counts to
    int32_t m_before = 0;  // and from
    int32_t m_landed = 0;
    int32_t m_landing = 0;
    Engine::Task<> m_counting;
};

// A tap leads to the shop.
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
