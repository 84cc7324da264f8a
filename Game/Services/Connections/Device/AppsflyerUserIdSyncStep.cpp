#include "Game/Services/Connections/Device/AppsflyerUserIdSyncStep.h"

namespace Game::Services::Device {

using Velmora::Boot::InitializeResult;

static constexpr const char* Tag = "[AppsflyerUninstall]";

AppsflyerUserIdSyncStep::AppsflyerUserIdSyncStep(const Velmora::User::UserService& user,
                                                 Velmora::Login::LoginStatusDispatcher& login,
                                                 Storage::DataServiceBase<Saves::UserData>& save,
                                                 Platform::AppsflyerSdk& sdk, Velmora::Logging::ILogger& logger)
    : m_user(user), m_save(save), m_sdk(sdk), m_logger(logger),
      m_loggedIn(login.LoggedIn.Subscribe([this](const Velmora::Login::AuthorizeResult&) {
          m_logger.Debug("{0} OnLoggedIn Fired - userDataReady '{1}'", Tag, m_isUserDataReady);
          if (m_isUserDataReady) {
              SyncUserId();
          } else {
              m_logger.Debug("{0} OnLoggedIn Skipped - user data not ready yet, sync deferred", Tag);
          }
      })) {
    m_logger.Debug("{0} Constructor Subscribed - listening for LoginStatusDispatcher.LoggedIn", Tag);
}

Engine::Task<InitializeResult> AppsflyerUserIdSyncStep::InitializeAsync(Engine::CancellationToken) {
    m_isUserDataReady = true;
    const std::string stored = m_save.Data().appsflyerData.lastKnownUserId.value_or("");
    m_logger.Debug("{0} InitializeAsync StoredUserId - found '{1}'", Tag, !stored.empty());
    if (!stored.empty()) {
        m_logger.Debug("{0} InitializeAsync CallingNative - setCustomerUserId with stored userId '{1}'", Tag, stored);
        m_sdk.SetCustomerUserId(stored);
    }
    SyncUserId();
    co_return InitializeResult::Success;
}

void AppsflyerUserIdSyncStep::SyncUserId() {
    const int32_t userId = m_user.Account() ? m_user.Account()->userId : 0;
    if (userId == 0) {
        m_logger.Debug("{0} SyncUserId Skipped - account is null or userId is '0'", Tag);
        return;
    }
    const std::string id = std::to_string(userId);
    auto& lastKnownUserId = m_save.Data().appsflyerData.lastKnownUserId;
    if (lastKnownUserId == id) {
        m_logger.Debug("{0} SyncUserId Skipped - userId '{1}' already matches LastKnownUserId", Tag, id);
        return;
    }
    m_logger.Debug("{0} SyncUserId CallingNative - setCustomerUserId with userId '{1}'", Tag, id);
    m_sdk.SetCustomerUserId(id);
    lastKnownUserId = id;
    m_save.RequestSave();
    m_logger.Debug("{0} SyncUserId Success - userId '{1}' saved", Tag, id);
}

}
