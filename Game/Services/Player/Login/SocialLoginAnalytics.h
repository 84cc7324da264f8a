#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Player/CloudSave/CloudSaveContracts.h"

namespace Game::Services::Login {

// Saved when the game goes to the background. If the game is then closed before the progress has been uploaded, the
// next start reports the failed upload with these values.
struct CloudSaveCloseReport {
    static constexpr int32_t NoValue = -1;
    int32_t LevelOrder = NoValue;
    int32_t CloudLevelOrder = NoValue;
    int32_t SessionNumber = NoValue;
    RECORD(CloudSaveCloseReport);
};

// Reports whether the player's progress was synchronized with the cloud save, and which step has failed.
class SocialLoginAnalytics : public CloudSave::ICloudSaveAnalytics, Analytics::AnalyticsSender {
public:
    static constexpr const char* SaveSyncEvent = "auth_save_sync_result";
    static constexpr const char* ReportKey = "cloudSave.closeReport";

    using AnalyticsSender::AnalyticsSender;

    void ReportSessionBegan(CloudSave::CloudSaveSyncSource source) override;
    void ReportCloudStateRead(std::optional<int32_t> cloudLevel, bool isOnboarding) override;
    void ReportWaitedForNetwork() override { m_hasWaitedForNetwork = true; }
    void ReportCheck(CloudSave::CloudSaveFlow flow) override;
    void ReportVersionBlocked() override;
    void ReportConflictResolved() override { m_isChosenByPlayer = m_isChosenByPlayer || !m_isOnboarding; }
    void ReportDownloadFailed(bool isReachable) override;
    void ReportDownloadSucceeded() override;
    void ReportApply(CloudSave::ApplyOutcome outcome, int32_t deviceLevel) override;
    void ReportUploadConfirmed() override;
    void ReportUploadRejected() override;
    void ReportUploadFailed(CloudSave::CloudSaveUploadFailure failure) override;
    void ReportBackgroundSyncStarted() override;
    void ReportReturnedFromBackground() override;
    void ReportPreviousRunUpload(bool isUploadDelivered) override;

private:
    struct SyncResult {
        const char* trigger;
        const char* result;
        const char* saveSource;
        const char* failReason = nullptr;
        std::optional<int32_t> levelOrder = {};
        bool isTerminal = false;  // ends the synchronization
    };
    void SendSaveSyncEvent(const SyncResult& sync);
    const char* Source() const;
    std::optional<int32_t> LevelOrder() const;

    // State of the current synchronization.
    CloudSave::CloudSaveSyncSource m_source = CloudSave::CloudSaveSyncSource::AppStart;
    bool m_isOnboarding = false;
    bool m_isChosenByPlayer = false;
    bool m_hasWaitedForNetwork = false;

    bool m_isInBackground = false;
    int32_t m_cloudLevelOrder = 0;  // 0 if unknown
};

// Adds the connection state to the events of the popup that announces a restart with the save from the cloud.
class SocialLoginPopupAnalyticsContributor : public Analytics::IScreenAnalyticsContributor, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Contribute(Analytics::EventParams& event, const Analytics::GameplayScreenAnalyticsEventContext&) override;
};

}
