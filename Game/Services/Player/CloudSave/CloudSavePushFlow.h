#pragma once

#include <random>

#include "Game/Services/Player/CloudSave/CloudSaveOperations.h"

namespace Game::Services::CloudSave {

enum class PushOutcome : int32_t {
    Done,
    NothingChanged,
    RetryNeeded,
    Blocked,  // refused too often: no more uploads until the next sign-in
};

// Retry delays with jitter.
class CloudSaveRetryCascade {
public:
    CloudSaveRetryCascade(double baseSeconds, double maxSeconds)
        : m_base(baseSeconds), m_max(maxSeconds), m_nominal(baseSeconds) {}
    double NextDelay() {
        const double current = std::exchange(m_nominal, std::min(m_nominal * 2, m_max));
        return current / 2 + std::uniform_real_distribution<>(0, current / 2)(m_random);
    }
    void Reset() { m_nominal = m_base; }

private:
    double m_base, m_max, m_nominal;
    std::minstd_rand m_random{std::random_device{}()};
};

// The state of the uploads from one sign-in to the next.
struct CloudSaveSessionContext {
    int32_t userId = 0;  // the account that receives the uploads
    std::string lastConfirmedHash;
    int32_t refusedUploads = 0;
    CloudSaveRetryCascade uploadStatePoll{5, 60};
    bool uploadsBlocked = false;
    Engine::Signal<> uploadsBlockedRaised;
};

// Uploads the player's progress and checks that it has arrived. An unconfirmed upload is sent again unchanged, also
// after the next sign-in.
class CloudSavePushFlow : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // `loginToken` cancels the push only until the request is sent.
    Engine::Task<PushOutcome> PushAsync(CloudSaveSessionContext& context, Engine::CancellationToken loginToken);
    bool HasPendingUpload() const { return m_pending.has_value(); }

private:
    struct PendingUpload {
        CloudUpdateDataRequest request;
        std::string progressHash;
    };

    Engine::Task<PushOutcome> Push(CloudSaveSessionContext& context, Engine::CancellationToken loginToken);
    PendingUpload BuildUpload(const std::string& progressJson, std::string progressHash);
    Engine::Task<PushOutcome> CheckUploadOnServerAsync(CloudSaveSessionContext& context);
    PushOutcome ConfirmUpload(CloudSaveSessionContext& context, int64_t timestamp);
    PushOutcome RegisterRefusedUpload(CloudSaveSessionContext& context);

    CloudSaveOperations& m_operations = Get();
    ICloudSaveAnalytics& m_analytics = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    std::optional<PendingUpload> m_pending;
};

}
