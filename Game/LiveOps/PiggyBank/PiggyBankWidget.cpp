#include "Game/LiveOps/PiggyBank/PiggyBankWidget.h"

#include <algorithm>

#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Interface/Widgets/WidgetResolveAnimations.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::PiggyBank {

using Services::RewardsBuffer::RewardOrigin;
using Services::Widgets::FeatureWidgetViewBase;
using Services::Widgets::PiggyBankCoinsPayload;

PiggyBankWidget::PiggyBankWidget(Engine::Container& services)
    : OfferWidget(services, services.Get<PiggyBankLifecycleController>(), services.Get<PiggyBankService>()),
      m_hapticLimiter(services.Get<Engine::Frame>(), 0.04), m_soundLimiter(services.Get<Engine::Frame>(), 0.05),
      m_localeChanged(
          services.Get<Services::Localization::ILocalizationManager>().OnLocaleChanged.Subscribe([this](const std::string&) {
              const auto* shown = Shown();
              if (shown && shown->useAlternativeIcon != m_bank.UseAlternativeIcon()) RefreshWidget();
          })) {}

void PiggyBankWidget::Decorate(FeatureWidgetState& state) const {
    // Keeps a small progress visible.
    constexpr float MinProgressThreshold = 0.13f;
    const float progress = m_bank.GetCoinsProgress();
    state.progress01 = progress > 0 ? std::clamp(progress, MinProgressThreshold, 1.0f) : 0;
    state.hasNotification = m_bank.IsPurchaseAvailable();
    state.hasEnrichElements = m_bank.IsCurrentOfferRoyal();
    state.useAlternativeIcon = m_bank.UseAlternativeIcon();
    state.hasStartAnimation = Shown() && Shown()->useAlternativeIcon != state.useAlternativeIcon;
}

std::any PiggyBankWidget::TryBuild(const FeatureWidgetState&,
                                   std::span<const Services::RewardsBuffer::RewardEntry> rewards) {
    if (!m_bank.HasWidgetProgressAnimation()) return {};
    m_bank.ResetWidgetProgressAnimation();
    return PiggyBankCoinsPayload{
        .coinsCount = Services::RewardsBuffer::Amount(rewards, RewardType::PiggyBankCoins, RewardOrigin::PiggyBank),
        .toProgress = m_bank.GetCoinsProgress(),
        .fromProgress = m_bank.PreviousCoinsProgress(),
        .isFull = m_bank.GetCoinsProgress() >= 1};
}

void PiggyBankWidget::Vibrate() const {
    Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::LightImpact);
}

void PiggyBankWidget::ProcessTokenUpdate(FeatureWidgetViewBase&, int32_t, int32_t) {
    using namespace Services::Audio;
    if (m_hapticLimiter.TryConsume()) Vibrate();
    if (m_soundLimiter.TryConsume()) Get<AudioSourceManager>().PlayClip(AudioClipType::Coins);
}

void PiggyBankWidget::ProcessTokenFinished(FeatureWidgetViewBase&, const std::any&) { Vibrate(); }

void PiggyBankWidget::ProcessFinish(FeatureWidgetViewBase&, const std::any&) {
    Vibrate();
    RefreshWidget();
}

}
