#pragma once

#include "Game/LiveOps/Offers/OfferWidget.h"
#include "Game/LiveOps/PiggyBank/PiggyBankService.h"
#include "Game/Services/Foundation/Time/UnscaledRateLimiter.h"

namespace Game::LiveOps::PiggyBank {

class PiggyBankWidget : public OfferWidget,
                        public Services::Widgets::IFeatureWidgetMainFlowHandler,
                        public Services::Widgets::IFeatureWidgetAnimationCallbackProcess {
public:
    explicit PiggyBankWidget(Engine::Container& services);

    std::string_view FeatureId() const override { return OfferWidget::FeatureId(); }
    Task<> HandleTapAsync() override { return m_bank.TryShowPiggyBankPopupAsync("widget"); }

    std::any TryBuild(const FeatureWidgetState& state,
                      std::span<const Services::RewardsBuffer::RewardEntry> rewards) override;

    void ProcessTokenUpdate(Services::Widgets::FeatureWidgetViewBase& widget, int32_t tokenIndex,
                            int32_t tokenCount) override;
    void ProcessTokenFinished(Services::Widgets::FeatureWidgetViewBase& widget, const std::any& payload) override;
    void ProcessFinish(Services::Widgets::FeatureWidgetViewBase& widget, const std::any& payload) override;

private:
    void Decorate(FeatureWidgetState& state) const override;
    void Vibrate() const;

    PiggyBankService& m_bank = Get<PiggyBankService>();
    Services::Time::UnscaledRateLimiter m_hapticLimiter;
    Services::Time::UnscaledRateLimiter m_soundLimiter;
    Engine::Subscription m_localeChanged;
};

}
