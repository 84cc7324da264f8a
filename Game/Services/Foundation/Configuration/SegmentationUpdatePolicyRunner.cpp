#include "Game/Services/Foundation/Configuration/SegmentationUpdatePolicyRunner.h"

#include <algorithm>

namespace Game::Services::Configuration {

namespace {

constexpr double Window = 3 * 60;
constexpr double SecondsBetweenChecks[] = {1, 3, 5, 10};  // the last delay repeats

struct FetchRequest : Velmora::Http::AuthorizedRequest {
    std::string interECPM;
    RECORD(FetchRequest);
};
RECORD_MEMBERS_OF(FetchRequest, Velmora::Http::AuthorizedRequest, "Game.Services.Configuration.FetchRequest", interECPM)

}

SegmentationUpdatePolicyRunner::SegmentationUpdatePolicyRunner(
    Velmora::Segmentation::RemoteSegmentationService& segmentation, FirstRunSessionGate& firstRun, EcpmProvider& ecpm,
    Velmora::Login::LoginStatusDispatcher& login, const Velmora::User::UserService& user,
    Velmora::NetworkQuality::NetworkQualityService& network, Engine::Frame& frame)
    : m_segmentation(segmentation), m_firstRun(firstRun), m_ecpm(ecpm), m_login(login), m_user(user), m_network(network),
      m_frame(frame), m_work(frame.Errors()),
      m_ecpmReceived(
          ecpm.InterEcpmReceived.Subscribe([this] { m_work.Run([this]() -> Engine::Task<> { co_await Fetch(); }); })) {}

Engine::Task<> SegmentationUpdatePolicyRunner::FollowSignIns() {
    m_loggedIn = m_login.LoggedIn.Subscribe([this](const Velmora::Login::AuthorizeResult& result) {
        if (result.result == Velmora::Login::AuthResult::Success) m_work.Run(FetchForPlayer());
    });
    if (m_user.IsAuthorized()) co_await FetchForPlayer();
}

Engine::Task<> SegmentationUpdatePolicyRunner::FetchForPlayer() {
    co_await Fetch();
    RunAsync();
}

Engine::Task<bool> SegmentationUpdatePolicyRunner::Fetch() {
    FetchRequest request;
    request.interECPM = TextOf(m_ecpm.InterEcpm());
    return Send(std::move(request));
}

Engine::Task<bool> SegmentationUpdatePolicyRunner::Send(Velmora::Http::AuthorizedHttpRequestData::Content content) {
    const int32_t timeout = co_await m_network.GetRecommendedTimeout();
    co_return co_await m_segmentation.Fetch(std::move(content), {.timeoutSeconds = timeout});
}

void SegmentationUpdatePolicyRunner::RunAsync() {
    if (!m_firstRun.IsFirstSession()) return;
    m_firstRun.MarkAsCompleted();
    m_work.Run(LookForChanges());
}

Engine::Task<> SegmentationUpdatePolicyRunner::LookForChanges() {
    const double end = m_frame.Time() + Window;
    for (size_t check = 0; m_frame.Time() < end; ++check) {
        if (co_await m_segmentation.IsUpdateRequired()) {
            // If the eCPM is unknown, the request does not contain it. Fetch would send 0.
            co_await (m_ecpm.InterEcpm() > 0 ? Fetch() : Send({}));
            co_return;
        }
        const double wait = SecondsBetweenChecks[std::min(check, std::size(SecondsBetweenChecks) - 1)];
        co_await m_frame.Seconds(std::min(wait, end - m_frame.Time()));
    }
}

}
