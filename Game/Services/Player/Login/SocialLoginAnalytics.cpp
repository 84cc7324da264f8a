/*
 * Turns the steps of a cloud save synchronization into analytics events. ReportSessionBegan
 * records what started the synchronization and clears the flags of the one before; check,
 * download, apply and upload results then go through SendSaveSyncEvent, which adds the source, the
 * levels and the connection state. A second path covers a game that is closed in the background: a
 * report is stored on the way there and deleted on return, and if it survives until the next
 * start, ReportPreviousRunUpload can turn it into a failed upload.
 */
#include "Game/Services/Player/Login/SocialLoginAnalytics.h"

#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Modules/Sessions/SessionService.h"

namespace Game::Services::Login {

using Analytics::EventParams;
using CloudSave::CloudSaveFlow;
using CloudSave::CloudSaveSyncSource;
using Storage::PlayerPrefsStorage;

RECORD_MEMBERS(CloudSaveCloseReport, "Game.Runtime.Login.Analytics.CloudSaveCloseReport", LevelOrder, CloudLevelOrder,
               SessionNumber)

namespace {

constexpr const char* ConnectionState = "connection_state";

const char* ConnectionOf(bool isReachable) { return isReachable ? "online" : "offline"; }

}

void SocialLoginAnalytics::ReportSessionBegan(CloudSaveSyncSource source) {
    // Relies on ReportBackgroundSyncStarted having been called first. Only a periodic sync is
    // renamed; other sources keep their name in the background too.
    const bool isLeaving = m_isInBackground && source == CloudSaveSyncSource::PeriodicSync;
    m_source = isLeaving ? CloudSaveSyncSource::AppPause : source;
    m_isOnboarding = m_isChosenByPlayer = m_hasWaitedForNetwork = false;
}

void SocialLoginAnalytics::ReportCloudStateRead(std::optional<int32_t> cloudLevel, bool isOnboarding) {
    m_isOnboarding = isOnboarding;
    // Levels are stored from zero but reported from one, which leaves 0 free for an unknown level:
    // a cloud level of 41 is sent as 42, no value as 0.
    m_cloudLevelOrder = cloudLevel ? *cloudLevel + 1 : 0;
}

void SocialLoginAnalytics::ReportCheck(CloudSaveFlow flow) {
    switch (flow) {
        case CloudSaveFlow::CloudIsEmpty:
        case CloudSaveFlow::CloudMatchesDevice:
        case CloudSaveFlow::CloudHasOurNewerSave:
            return SendSaveSyncEvent({"check", "success", "device_save"});
        case CloudSaveFlow::CloudNeedsSilentRestore:
            return SendSaveSyncEvent({"check", "success", "cloud_save"});
        // Any flow not listed above counts as a conflict, and which save will win is not known
        // yet.
        default:
            return SendSaveSyncEvent({"check", "conflict", "unknown"});
    }
}

void SocialLoginAnalytics::ReportVersionBlocked() { SendSaveSyncEvent({"check", "fail", "unknown", "error"}); }

void SocialLoginAnalytics::ReportDownloadFailed(bool isReachable) {
    SendSaveSyncEvent({"download", "fail", "unknown", isReachable ? "http_error" : "no_internet"});
}

void SocialLoginAnalytics::ReportDownloadSucceeded() { SendSaveSyncEvent({"download", "success", "cloud_save"}); }

void SocialLoginAnalytics::ReportApply(CloudSave::ApplyOutcome outcome, int32_t deviceLevel) {
    const bool isApplied = outcome == CloudSave::ApplyOutcome::Applied;
    // Passes its own level, so SendSaveSyncEvent does not look up the current one: a deviceLevel
    // of 11 is sent as 12. Both outcomes end the synchronization.
    SendSaveSyncEvent({.trigger = "apply",
                       .result = isApplied ? "success" : "fail",
                       .saveSource = isApplied ? "cloud_save" : "unknown",
                       .failReason = isApplied ? nullptr : "error",
                       .levelOrder = deviceLevel + 1,
                       .isTerminal = true});
}

void SocialLoginAnalytics::ReportUploadConfirmed() {
    SendSaveSyncEvent({.trigger = "upload", .result = "success", .saveSource = "device_save", .isTerminal = true});
}

void SocialLoginAnalytics::ReportUploadRejected() {
    // The empty braces leave levelOrder unset, so the current level is looked up when the event is
    // sent.
    SendSaveSyncEvent({"upload", "fail", "device_save", "http_error", {}, true});
}

void SocialLoginAnalytics::ReportUploadFailed(CloudSave::CloudSaveUploadFailure failure) {
    const bool isSession = failure == CloudSave::CloudSaveUploadFailure::Session;
    SendSaveSyncEvent({"upload", "fail", "device_save", isSession ? "session_error" : "error", {}, true});
}

// The order of the checks is a ranking: a wait for the network hides the player's choice, and both
// hide the source that began the synchronization.
const char* SocialLoginAnalytics::Source() const {
    if (m_hasWaitedForNetwork) return "network_restored";
    if (m_isChosenByPlayer) return "save_conflict_choice";
    // Indexed by the numeric value of CloudSaveSyncSource, so the names must keep the order of the
    // enumerators, and a new enumerator needs a name here to stay inside the array.
    static constexpr const char* Names[] = {"app_start", "periodic_sync", "save_conflict_choice", "app_pause"};
    return Names[static_cast<size_t>(m_source)];
}

std::optional<int32_t> SocialLoginAnalytics::LevelOrder() const {
    // Before the save is loaded there is no level to read, and the event goes out without
    // level_order.
    if (!Get<Saves::UserDataService>().IsLoaded()) return std::nullopt;
    return Properties().GetLevelOrder();
}

void SocialLoginAnalytics::SendSaveSyncEvent(const SyncResult& sync) {
    const std::string_view source = Source();
    // Routine successes are not sent, but their failures are. Leaving before the isTerminal step
    // loses nothing: if m_hasWaitedForNetwork were set, the source would be network_restored and
    // this line would not return.
    if (sync.result == std::string_view("success") && (source == "periodic_sync" || source == "app_pause")) return;
    EventParams event(
        SaveSyncEvent,
        {{"trigger", sync.trigger}, {"source", source}, {"result", sync.result}, {"save_source", sync.saveSource}});
    if (sync.failReason) event.Add("fail_reason", sync.failReason);
    event.Add("cloud_level_order", m_cloudLevelOrder)
        .Add(ConnectionState, ConnectionOf(Get<InternetReachability::IInternetReachabilityProvider>().IsReachable()));
    if (const auto level = sync.levelOrder ? sync.levelOrder : LevelOrder()) event.Add("level_order", *level);
    Send(event);
    // The flag outlives steps that are not terminal, so all events up to the end of the
    // synchronization are sent as network_restored.
    if (sync.isTerminal) m_hasWaitedForNetwork = false;
}

void SocialLoginAnalytics::ReportBackgroundSyncStarted() {
    // Also keeps ReportPreviousRunUpload from using up the report that is saved next.
    m_isInBackground = true;
    Get<PlayerPrefsStorage>().Save(
        ReportKey, CloudSaveCloseReport{.LevelOrder = LevelOrder().value_or(CloudSaveCloseReport::NoValue),
                                        .CloudLevelOrder = m_cloudLevelOrder,
                                        .SessionNumber = Get<Velmora::Sessions::SessionService>().SessionNumber()});
}

void SocialLoginAnalytics::ReportReturnedFromBackground() {
    m_isInBackground = false;
    Get<PlayerPrefsStorage>().Delete(ReportKey);
}

void SocialLoginAnalytics::ReportPreviousRunUpload(bool isUploadDelivered) {
    // In the background, the stored report belongs to the current run and must stay in place in
    // case the game is closed.
    if (m_isInBackground) return;
    auto& preferences = Get<PlayerPrefsStorage>();
    const auto report = preferences.Load<CloudSaveCloseReport>(ReportKey);
    // Deleted before the outcome is looked at, so a report is used at most once, even when the
    // upload did arrive.
    preferences.Delete(ReportKey);
    if (!report || isUploadDelivered) return;
    EventParams event(SaveSyncEvent,
                      {{"trigger", "upload"}, {"source", "app_close"}, {"result", "fail"}, {"save_source", "device_save"}});
    // A cloud level of -1 becomes 0, the value for an unknown level in the other events. The
    // connection state is fixed to online here and not asked from the provider.
    event.AddIfKnown("session_id", report->SessionNumber)
        .Add("cloud_level_order", std::max(0, report->CloudLevelOrder))
        .Add(ConnectionState, ConnectionOf(true))
        .AddIfKnown("level_order", report->LevelOrder);
    Send(event);
}

void SocialLoginPopupAnalyticsContributor::Contribute(EventParams& event,
                                                      const Analytics::GameplayScreenAnalyticsEventContext&) {
    // Events of other screens pass through unchanged.
    if (!event.Has(Analytics::AnalyticsParams::ScreenName, Analytics::ScreenAnalyticsKeys::SocialLoginRestartToApply))
        return;
    event.Add(ConnectionState, ConnectionOf(Get<InternetReachability::IInternetReachabilityProvider>().IsReachable()));
}

}
