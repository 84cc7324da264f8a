/*
 * Drives LoginService through what can happen to a player: the first start, a restart, linking and
 * unlinking a social account, a conflict of two accounts and its merge, a second device and a
 * deletion. The service must be initialized before a sign-in; Phone::SignIn does both, and tests
 * that need a single step call it themselves. Phones on one TestBackend share its accounts, while
 * their id chooses the folder with the preferences, so the same id means a restart and a new id
 * another device.
 */
#include <gtest/gtest.h>

#include "Tests/Engine/Web/CannedServer.h"
#include "Tests/Modules/Backend/Phone.h"

namespace Velmora::Login {
namespace {

struct LoginTest : testing::Test {
    TestBackend backend;

    // The next sign-in on the returned phone finds two accounts: that of the phone and that of its Google user.
    std::unique_ptr<Phone> PhoneInConflict() {
        // Creates the first account and links it to the Google user. It stays in the accounts of
        // the backend after this Phone is gone.
        Phone other(backend, "other");
        other.SignIn();
        EXPECT_EQ(other.Finish(other.login.SignInAsync(GoogleAdapterId, {})).result, AuthResult::Success);
        // Creates the second account. The temporary Phone ends with this statement, so the one
        // below opens the same folder as the game does after a restart.
        Phone(backend, "phone").SignIn();
        auto phone = std::make_unique<Phone>(backend, "phone");
        // With the anonymous id removed and a Google id stored, the start has to look for both the
        // account of the device and that of the Google user.
        phone->preferences.Delete("login/anonymous_user_id");
        phone->preferences.SetText("login/google_user_id", "google-player");
        return phone;
    }
};

TEST_F(LoginTest, ThePlayerIsTheSameAtEveryStart) {
    Phone first(backend);
    const AuthorizeResult signedIn = first.SignIn();
    ASSERT_EQ(signedIn.result, AuthResult::Success);
    EXPECT_TRUE(first.login.IsSignedIn());
    EXPECT_EQ(first.user.Account()->userId, signedIn.user->userId);
    EXPECT_EQ(first.login.StatusBy(AnonymousAdapterId), LoginAdapterState::Authorized);

    Phone again(backend);
    // Neither a new device id nor an unreadable install date may cost the player the account.
    again.device.id = "another id after an update of the system";
    again.preferences.SetText("install_date", "damaged");
    EXPECT_EQ(again.SignIn().user->userId, signedIn.user->userId);
    EXPECT_THROW(Platform::Backend::Server(backend.settings), std::runtime_error)
        << "two servers must not use the same accounts file";
    // The running server holds its accounts file, so the restart is imitated by a second server
    // that works on a copy of it.
    Platform::Backend::ServerSettings elsewhere = backend.settings;
    elsewhere.accounts = backend.folder / "elsewhere/accounts.json";
    backend.folder.Write("elsewhere/accounts.json", backend.folder.Read("accounts.json"));
    const Platform::Backend::Server restarted(elsewhere);
    EXPECT_EQ(Phone(backend, "phone", restarted.Url()).SignIn().user->userId, signedIn.user->userId);
    EXPECT_NE(Phone(backend, "another phone").SignIn().user->userId, signedIn.user->userId);
}

// Servers outside this project also read this request, so its format must not change.
TEST_F(LoginTest, ASignInSendsTheDeviceAndTheCampaign) {
    // A canned answer is enough because only the request matters. The sign-in fails with the 500,
    // and its result is not looked at.
    Engine::Web::CannedServer server({"HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n"});
    Phone phone(backend, "phone", server.Url(""));
    // The device is a reference into the container, so the login reads these values when it builds
    // the request. They must be set before the sign-in starts.
    phone.device = {
        .id = "id", .platform = "android", .language = "German", .applicationId = "app", .applicationVersion = "1.2"};
    phone.preferences.SetText("install_date", "1700000000");
    phone.Finish(phone.login.InitializeAsync());
    phone.Finish(phone.login.SignInAutomaticallyAsync(
        {.externalAnalyticsId = "a", .campaign = "c", .trafficType = "t", .isFirstSession = true, .interEcpm = 0.25}));
    const std::string sent = server.Requests().at(0);
    EXPECT_TRUE(sent.starts_with("POST /game/api/secure/login/device HTTP/1.1\r\n")) << sent;
    // There is no token before the sign-in, but the header is sent all the same, with an empty
    // value.
    EXPECT_NE(sent.find("\r\nX-API-KEY:\r\n"), std::string::npos) << sent;
    // The compared part begins after the value of ts and ends before that of sig, since both
    // change with the time. Note the types: install_date is stored as text and sent as a number,
    // while the 0.25 is sent as text.
    EXPECT_NE(
        sent.find(
            R"(","installation_token":"id","device_id":"id","application_id":"app","appsflyer_id":"a","version":"1.2",)"
            R"("language":"German","platform":"android","install_date":1700000000,"is_old":false,"campaign":"c",)"
            R"("traffic_type":"t","inter_ecpm":"0.25","social_id":"","is_unique_session":true},"sig":")"),
        std::string::npos)
        << sent;
}

TEST_F(LoginTest, SignInAnswersAreMappedToResults) {
    const auto answer = [](const std::string& data) { return R"({"data":)" + data + "}"; };
    // The order matters. The conflict comes last because it leaves the login in ResolvingConflict,
    // where a further sign-in would be refused, and it comes after the success because the check
    // of IsAuthorized builds on that.
    struct {
        int status;
        std::string body;
        AuthResult result;
        LoginState state;
    } const cases[] = {
        {200, answer(R"({"accessToken":"a","refreshToken":"r"})"), AuthResult::Fail, LoginState::Initialized},
        {200, answer(R"({"accessToken":"a","refreshToken":"r","accounts":[]})"), AuthResult::Fail, LoginState::Initialized},
        {200, answer(R"({"accessToken":"a","refreshToken":"","accounts":[{"userId":1}]})"), AuthResult::TokenNotReceived,
         LoginState::Initialized},
        {200, answer(R"({"refreshToken":"r","accounts":[{"userId":1}]})"), AuthResult::TokenNotReceived,
         LoginState::Initialized},
        {200, "no JSON", AuthResult::Fail, LoginState::Initialized},
        {500, "{}", AuthResult::HttpError, LoginState::Initialized},
        // A social network without a name does not prevent the sign-in.
        {200,
         answer(R"({"accessToken":"a","refreshToken":"r","accounts":[{"userId":1,"socialNetworks":[{"social":"","id":"x"},)"
                R"({"social":"facebook","id":"f"}]}]})"),
         AuthResult::Success, LoginState::Initialized},
        {200, answer(R"({"accounts":[{"userId":1},{"userId":2}]})"), AuthResult::Conflict, LoginState::ResolvingConflict},
    };
    Phone phone(backend);
    for (const auto& each : cases) {
        backend.server.SimulateFault({.status = each.status, .body = each.body});
        EXPECT_EQ(phone.SignIn().result, each.result) << each.body;
        EXPECT_EQ(phone.login.CurrentState(), each.state) << each.body;
        // The conflict answer has no tokens and does not authorize anyone. The player is still
        // authorized there by the success of the case before; a conflict at the first sign-in
        // leaves the player unauthorized.
        EXPECT_EQ(phone.user.IsAuthorized(), each.result == AuthResult::Success || each.result == AuthResult::Conflict)
            << each.body;
    }
    // The Facebook link comes from the success case, where it stood behind the network without a
    // name. The conflict that followed has not removed it.
    EXPECT_EQ(phone.login.StatusBy(FacebookAdapterId), LoginAdapterState::Authorized);
    EXPECT_EQ(phone.preferences.GetText("login/facebook_user_id"), "f");
}

TEST_F(LoginTest, TwoAccountsInConflictAtTheStartCanBeMerged) {
    const auto phone = PhoneInConflict();
    const AuthorizeResult conflict = phone->SignIn();
    ASSERT_EQ(conflict.result, AuthResult::Conflict);
    ASSERT_EQ(conflict.conflict.size(), 2u);
    EXPECT_FALSE(phone->user.IsAuthorized());
    // While a conflict is open, a new sign-in is refused and no second one is started.
    EXPECT_EQ(phone->SignIn().result, AuthResult::StateTransitionError);

    // Both names refer to the entries of the conflict; nothing is copied.
    const auto& [main, second] = std::tie(conflict.conflict[0], conflict.conflict[1]);
    // A merge needs two different accounts. These refusals leave the conflict open, so the calls
    // below can still resolve it.
    EXPECT_EQ(phone->Finish(phone->login.MergeAsync(main, main)).result, AuthResult::Fail);
    EXPECT_EQ(phone->Finish(phone->login.MergeAsync(main, std::nullopt)).result, AuthResult::Fail);
    backend.server.SimulateFault({.route = "merge", .status = 500});
    EXPECT_EQ(phone->Finish(phone->login.MergeAsync(main, second)).result, AuthResult::HttpError);
    // A failed request does not lose the conflict either, so the player can try the same merge
    // again.
    EXPECT_EQ(phone->login.CurrentState(), LoginState::ResolvingConflict);

    EXPECT_EQ(phone->Finish(phone->login.MergeAsync(main, second)).result, AuthResult::Success);
    EXPECT_EQ(phone->login.CurrentState(), LoginState::Initialized);
    EXPECT_TRUE(phone->login.IsSignedIn());
    EXPECT_EQ(phone->user.Account()->userId, main.userId);
    // The tokens received through the merge must work for authorized calls, not just mark the
    // player as signed in.
    EXPECT_TRUE(phone->Finish(phone->authorized.Request(phone->BuildPing())).IsSuccess());
    // The other device now reaches the kept account as well, whichever of the two was its own.
    EXPECT_EQ(Phone(backend, "other").SignIn().user->userId, main.userId);
}

TEST_F(LoginTest, TwoMergeCallsShareOneRequestEvenIfTheFirstIsCancelled) {
    const auto phone = PhoneInConflict();
    const AuthorizeResult conflict = phone->SignIn();
    ASSERT_EQ(conflict.conflict.size(), 2u);
    Engine::CancellationSource impatient;
    // The second entry is named first here, so the check at the end shows that the order of the
    // arguments decides which account is kept, not the order in the conflict.
    auto first = phone->login.MergeAsync(conflict.conflict[1], conflict.conflict[0], {}, impatient.Token());
    auto second = phone->login.MergeAsync(conflict.conflict[1], conflict.conflict[0]);
    impatient.Cancel();
    // The result can be taken without running a frame, because the cancelled call ends at once.
    EXPECT_EQ(first.Take().result, AuthResult::Canceled);
    EXPECT_EQ(phone->Finish(std::move(second)).result, AuthResult::Success);
    // The second call has joined the request of the first, which goes on although its starter is
    // cancelled.
    EXPECT_EQ(backend.server.CallsTo("api/secure/merge-account"), 1);
    EXPECT_EQ(phone->user.Account()->userId, conflict.conflict[1].userId);
}

TEST_F(LoginTest, OnlyAccountsInConflictCanBeMerged) {
    // This account belongs to a third party and has no part in the conflict below.
    Phone victim(backend, "victim");
    const auto stolen = victim.SignIn().user;
    Phone phone(backend);
    const std::string twoAccounts = R"({"data":{"accounts":[{"userId":2},{"userId":1}]}})";
    const auto mine = phone.SignIn().user;
    // Only the phone is told of a conflict; the backend has not found one. The merge therefore
    // passes the state check of the phone and has to be refused by the server.
    backend.server.SimulateFault({.status = 200, .body = twoAccounts});
    ASSERT_EQ(phone.Finish(phone.login.SignInAsync(GoogleAdapterId, {})).result, AuthResult::Conflict);
    EXPECT_EQ(phone.Finish(phone.login.MergeAsync(mine, stolen)).result, AuthResult::HttpError);
    // The other player's account and session have survived the attempt.
    EXPECT_TRUE(victim.Finish(victim.authorized.Request(victim.BuildPing())).IsSuccess());
}

TEST_F(LoginTest, ASocialAccountCanBeUnlinkedAndIsLinkedOnlyIfThePlayerAgrees) {
    Phone phone(backend);
    phone.SignIn();
    // An empty answer stands for a player who declines the prompt.
    phone.playGames.prompt.answer = "";
    EXPECT_EQ(phone.Finish(phone.login.SignInAsync(GoogleAdapterId, {})).result, AuthResult::Fail);
    EXPECT_EQ(phone.login.StatusBy(GoogleAdapterId), LoginAdapterState::Unauthorized);
    EXPECT_EQ(phone.Finish(phone.login.SignInAsync(AppleAdapterId, {})).result, AuthResult::UnsupportedPlatform);
    phone.facebook.isInitialized = false;
    EXPECT_EQ(phone.Finish(phone.login.SignInAsync(FacebookAdapterId, {})).result, AuthResult::Fail);

    phone.playGames.prompt.answer = "me";
    EXPECT_EQ(phone.Finish(phone.login.SignInAsync(GoogleAdapterId, {})).result, AuthResult::Success);
    EXPECT_EQ(phone.user.Account()->socialNetworks[0].id, "me");
    // Counts the declined and the accepted prompt. The attempts with Apple and Facebook in between
    // have not shown this one.
    EXPECT_EQ(phone.playGames.prompt.shown, 2);

    // The unlink meets an expired token and must still succeed, as other authorized calls do after
    // a refresh.
    backend.server.SimulateFault({.expireTokens = true});
    EXPECT_EQ(phone.Finish(phone.login.UnlinkAsync(GoogleAdapterId)), UnlinkResult::Success);
    EXPECT_EQ(phone.login.StatusBy(GoogleAdapterId), LoginAdapterState::Unauthorized);
    // The anonymous sign-in is tied to the device and cannot be unlinked.
    EXPECT_EQ(phone.Finish(phone.login.UnlinkAsync(AnonymousAdapterId)), UnlinkResult::Unsupported);
}

TEST_F(LoginTest, AnotherGoogleUserOnTheDeviceIsDetectedAtTheStart) {
    Phone phone(backend);
    // The stored id says who was linked last, the other one who uses the device now. The
    // difference is noticed during the initialization, before a sign-in.
    phone.preferences.SetText("login/google_user_id", "me");
    phone.playGames.userId = "my sister";
    EXPECT_EQ(phone.Finish(phone.login.InitializeAsync()), InitializeResult::Success);
    EXPECT_EQ(phone.login.StatusBy(GoogleAdapterId), LoginAdapterState::UserUnlinked);
    EXPECT_EQ(phone.Finish(phone.login.InitializeAsync()), InitializeResult::AlreadyInitialized);
}

TEST_F(LoginTest, ANewSignInWorksAfterAnAbandonedOne) {
    Phone phone(backend);
    phone.Finish(phone.login.InitializeAsync());
    auto abandoned = phone.login.SignInAutomaticallyAsync({});
    EXPECT_EQ(phone.login.CurrentState(), LoginState::Authenticating);
    // Ends the task in the middle of a sign-in. If the state stayed at Authenticating, the next
    // attempt would be refused.
    abandoned.End();
    EXPECT_EQ(phone.SignIn().result, AuthResult::Success);
}

TEST_F(LoginTest, ASignInOnAnotherDeviceEndsTheSession) {
    Phone here(backend, "here");
    here.SignIn();
    here.Finish(here.login.SignInAsync(GoogleAdapterId, {}));
    EXPECT_EQ(here.Finish(here.login.IsSessionAlive()), SessionAliveResult::Alive);

    Phone there(backend, "there");
    // Phone::SignIn is avoided here because it would first create an anonymous account for this
    // device. Signing in with Google directly leads to the account that the first phone has
    // linked.
    there.Finish(there.login.InitializeAsync());
    EXPECT_EQ(there.Finish(there.login.SignInAsync(GoogleAdapterId, {})).user->userId, here.user.Account()->userId);
    // The new session has replaced the one of the first phone, which learns of it by asking.
    EXPECT_EQ(here.Finish(here.login.IsSessionAlive()), SessionAliveResult::Terminated);
}

TEST_F(LoginTest, AfterADeletionTheNextSignInCreatesANewAccount) {
    Phone phone(backend);
    const int32_t before = phone.SignIn().user->userId;
    // A refused deletion must change nothing: the player stays signed in and can try again.
    backend.server.SimulateFault({.route = "gdpr", .status = 500});
    EXPECT_EQ(phone.Finish(phone.login.DeleteAccountAsync()), DeleteAccountResult::HttpError);
    EXPECT_TRUE(phone.login.IsSignedIn());

    EXPECT_EQ(phone.Finish(phone.login.DeleteAccountAsync()), DeleteAccountResult::Success);
    EXPECT_FALSE(phone.login.IsSignedIn());
    EXPECT_FALSE(phone.user.IsAuthorized());
    // If the stored id remained, the next sign-in would still ask for the deleted account.
    EXPECT_FALSE(phone.preferences.Has("login/anonymous_user_id"));
    // New accounts get higher ids, so a greater one shows that the old account was not found again
    // through the device id.
    EXPECT_GT(phone.SignIn().user->userId, before);
}

}
}
