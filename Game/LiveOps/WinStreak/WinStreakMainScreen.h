#pragma once

#include "Game/LiveOps/WinStreak/WinStreakMainScreenView.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::WinStreak {

class WinStreakMainScreenPresenter : public Presenter<IWinStreakMainScreen, WinStreakMainScreenPayload> {
public:
    using Presenter::Presenter;

private:
    enum class Then : uint8_t { Stay, Play, Leave };

    void Initialize() override;
    void Release() override;

    void ClaimAndThen(Then then);
    Task<> ClaimAsync(Then then);
    Task<> OpenChestsAsync(std::vector<StageProgressInfo> stages);
    Task<> ShowRewardsAsync(std::vector<Services::Rewards::GameRewardEntry> rewards);
    Task<> PlayAsync();
    Task<> LeaveAsync(WinStreakMainScreenResult result);
    void Track(const char* action);
    void Vibrate(Velmora::Input::VibrationType type) { Get<Velmora::Input::IVibrationService>().Play(type); }

    WinStreakService& m_streak = Get<WinStreakService>();
    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    Services::Audio::AudioSourceManager& m_audio = Get();
    bool m_isClaimInProgress = false;
    bool m_isStarting = false;
    bool m_isClosing = false;
};

}
