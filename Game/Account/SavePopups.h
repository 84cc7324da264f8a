#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/CloudSave/CloudMergeState.h"

// If a window closes without an answer, for example because the game ends, its question is cancelled and no save is
// overwritten.
namespace Game::Account {

using Services::CloudSave::CloudMergeState;

struct CloudSaveConflictPopupPayload {
    CloudMergeState local;
    CloudMergeState cloud;
    Answer<bool> useCloud;
};

struct ICloudSaveConflictPopupView : IContract {
    Signal<> CloudPressed, DevicePressed;
    virtual void SetSaveInfo(const CloudMergeState& local, const CloudMergeState& cloud) = 0;
};

class CloudSaveConflictPopupView : public GameAnimatedWindowView, public ICloudSaveConflictPopupView {
    void SetSaveInfo(const CloudMergeState& local, const CloudMergeState& cloud) override;

    Control<Button> m_cloud{this, "Cloud/Keep", CloudPressed, Blocked::DuringShow};
    Control<Button> m_device{this, "Device/Keep", DevicePressed, Blocked::DuringShow};
    Control<Label> m_cloudLevel{this, "Cloud/Level"};
    Control<Label> m_cloudCoins{this, "Cloud/Purse/Coins"};
    Control<Label> m_deviceLevel{this, "Device/Level"};
    Control<Label> m_deviceCoins{this, "Device/Purse/Coins"};
    Control<Object> m_cloudAhead{this, "Cloud/Ahead"};
    Control<Object> m_deviceAhead{this, "Device/Ahead"};
};

class CloudSaveConflictPopupPresenter : public Presenter<ICloudSaveConflictPopupView, CloudSaveConflictPopupPayload> {
    using Presenter::Presenter;

    void Initialize() override {
        View().SetSaveInfo(Payload().local, Payload().cloud);
        On(View().CloudPressed, [this] { return ChooseAsync(true); });
        On(View().DevicePressed, [this] { return ChooseAsync(false); });
    }
    void Dispose() override { Payload().useCloud.Cancel(); }

    Task<> ChooseAsync(bool useCloud) {
        Payload().useCloud.SetValue(useCloud);
        return CloseAsync();
    }
};

struct ICloudSaveOverwriteConfirmPopupView : IContract {
    Signal<> ConfirmPressed, CancelPressed;
};

class CloudSaveOverwriteConfirmPopupView : public GameAnimatedWindowView, public ICloudSaveOverwriteConfirmPopupView {
    Control<Button> m_confirm{this, "Confirm", ConfirmPressed, Blocked::DuringShow};
    Control<Button> m_cancel{this, "Cancel", CancelPressed, Blocked::DuringShow};
};

class CloudSaveOverwriteConfirmPopupPresenter
    : public Presenter<ICloudSaveOverwriteConfirmPopupView, CloudSaveOverwriteConfirmPopupPayload> {
    using Presenter::Presenter;

    void Initialize() override {
        On(View().ConfirmPressed, [this] { return ResolveAsync(true); });
        On(View().CancelPressed, [this] { return ResolveAsync(false); });
    }
    void Dispose() override { Payload().confirmed.Cancel(); }

    Task<> ResolveAsync(bool isConfirmed) {
        Payload().confirmed.SetValue(isConfirmed);
        return CloseAsync();
    }
};

struct ICloudSaveNewerPopupView : IContract {
    Signal<> UpdatePressed, ClosePressed;
};

class CloudSaveNeedUpdatePopupView : public GameAnimatedWindowView, public ICloudSaveNewerPopupView {
    Control<Button> m_update{this, "Update", UpdatePressed, Blocked::DuringShow};
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
};

// The player can quit to update the app, or play on without the update, because the store may not have the new version
// for this phone yet.
class CloudSaveNeedUpdatePopupPresenter : public Presenter<ICloudSaveNewerPopupView> {
    using Presenter::Presenter;
    void Initialize() override;
};

struct SocialLoginAnotherSaveFoundPayload {
    Services::CloudSave::AccountSaveDetails cloud;
    Answer<bool> confirmed;
    Engine::CancellationToken token;
    std::string placement;
};

struct ISocialLoginAnotherSaveFoundView : IContract {
    Signal<> ClosePressed, ConfirmPressed;
    virtual void SetSaveInfo(const Services::CloudSave::AccountSaveDetails& cloud) = 0;
    virtual void SetSaveTime(std::optional<double> secondsSinceSave) = 0;
};

class SocialLoginAnotherSaveFoundView : public GameAnimatedWindowView, public ISocialLoginAnotherSaveFoundView {
    void SetSaveInfo(const Services::CloudSave::AccountSaveDetails& cloud) override;
    void SetSaveTime(std::optional<double> secondsSinceSave) override;

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_confirm{this, "Confirm", ConfirmPressed, Blocked::DuringShow};
    Control<Label> m_level{this, "Level"};
    Control<Label> m_coins{this, "Coins"};
    Control<Object> m_timeInfo{this, "Time"};
    Control<Label> m_time{this, "Time/Text"};
};

// Asks whether to load the save that this device uploaded before its game was reset.
class SocialLoginAnotherSaveFoundPresenter
    : public Presenter<ISocialLoginAnotherSaveFoundView, SocialLoginAnotherSaveFoundPayload> {
    using Presenter::Presenter;
    void Initialize() override;
    void Dispose() override { Payload().confirmed.Cancel(); }

    Task<> AnswerAsync(const char* action, bool isConfirmed);

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    Engine::CancellationCallback m_cancelled;
};

struct ISocialLoginRestartPopupView : IContract {
    virtual void SetCountdown(int32_t seconds) = 0;
};

class SocialLoginRestartPopupView : public GameAnimatedWindowView, public ISocialLoginRestartPopupView {
    void SetCountdown(int32_t seconds) override { m_countdown->SetText(std::to_string(seconds)); }
    Control<Label> m_countdown{this, "Countdown"};
};

// Counts down to the end of the application. The next start uses the save from the cloud, which is already on the
// device.
class SocialLoginRestartPopupPresenter : public Presenter<ISocialLoginRestartPopupView, SocialLoginRestartPopupPayload> {
    using Presenter::Presenter;
    static constexpr int32_t CountdownSeconds = 3;
    void Initialize() override;
    Task<> RunCountdownAsync();
};

}
