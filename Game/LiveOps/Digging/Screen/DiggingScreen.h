#pragma once

#include "Game/LiveOps/Digging/DiggingAnalytics.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageController.h"
#include "Game/LiveOps/Digging/Screen/DiggingScreenView.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::Digging::inline Screen {

// The result of each tap is saved before its animation, so nothing is lost if the player closes the screen during the
// animation.
class DiggingScreenPresenter : public Presenter<IDiggingScreen, DiggingScreenPayload> {
public:
    using Presenter::Presenter;

private:
    void Initialize() override;
    void Release() override;

    Task<> BeginAsync();
    void ShowStage();
    void ShowTime();
    void ShowTokens() { View().SetTokens(m_digging.Tokens(), m_digging.IsRunning() ? m_digging.TokenAmountWin() : 0); }

    void OnCellTapped(int32_t x, int32_t y);
    void ShakeRock(int32_t x, int32_t y);
    Task<> OfferTokensAsync(int32_t cell);
    Task<> ShowFindsAsync(DiggingCellTap tap);
    Task<> ShowMoleAsync(const DiggingMoleActivationResult& result);
    Task<> ShowFoundAsync(size_t object);

    Task<> CompleteStageAsync();
    Task<> ShowRewardsAsync(const DiggingStageAwardSummary& award);

    bool IsTutorialDue() const { return !m_digging.IsCompleted() && !m_digging.IsTutorialShown(); }
    Task<> RunTutorialAsync();
    void EndTutorial();

    LiveOpsPhase Phase() const;
    void Vibrate(Velmora::Input::VibrationType type) { Get<Velmora::Input::IVibrationService>().Play(type); }

    DiggingService& m_digging = Get<DiggingService>();
    DiggingStageController& m_ground = Get<DiggingStageController>();
    DiggingStageAwardController& m_awards = Get<DiggingStageAwardController>();
    DiggingAnalytics& m_analytics = Get<DiggingAnalytics>();
    Services::Audio::AudioSourceManager& m_audio = Get<Services::Audio::AudioSourceManager>();

    double m_phaseStart = 0;
    int m_shown = 0;  // number of taps whose animation is still running
    bool m_isLocked = false;
    Signal<> m_opened;
    Task<> m_teaching;
};

}
