#include "Engine/Application/Application.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Connections/Device/FirebaseAnalyticsInstanceIdProvider.h"
#include "Game/Services/Content/Levels/Content/ContentServer.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Configuration/SegmentationUpdatePolicyRunner.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/ConsoleVariables.h"
#include "Game/Testers/ServerTimeMgui.h"
#include "Game/Testers/SlackLogSender.h"
#include "Modules/Login/LoginStatusDispatcher.h"
#include "Modules/User/UserService.h"
#include "Platform/Device/BuildInfoProvider.h"
#include "Platform/Device/Device.h"

namespace Game::Testers {

using Engine::Task;
using Services::Levels::Content::ContentServer;
using Velmora::User::UserService;

namespace {

// The preference with the token that identifies this installation to the backend.
constexpr const char* InstallationTokenKey = "InstallationTokenKey";

template <bool UsesConstants, bool IsProduction>
void SetLevelsUrl(Tester& t) {
    auto& server = t.Get<ContentServer>();
    server.UseConstantsUrl(UsesConstants);
    server.ForceProdCdn(IsProduction);
}

void SetTestContentMode(Tester& t) {
    t.isContentTestModeEnabled = !t.isContentTestModeEnabled;
    t.Get<Services::Storage::PlayerPrefsStorage>().Save("CONTENT_TEST_MODE_ENABLED", t.isContentTestModeEnabled);
}

constexpr Cheat Infrastructure[] = {
    {"Set PROD levels URL", SetLevelsUrl<true, true>},
    {"Set DEV levels URL", SetLevelsUrl<true, false>},
    {"Set level URL from config", SetLevelsUrl<false, false>},
    {"On/Off Content Test mode", SetTestContentMode},
    {"Server Time",
     [](Tester& t) {
         ServerTimeMgui::Create(t.Services(), ServerTimeCheatTarget(t.Services()));
         t.ConsoleHidden.Fire();
     }},
    {"Close Application", [](Tester& t) { t.Get<Engine::Application>().Quit(); }},
};

void ShowPlayerInfo(Tester& t) {
    const auto& user = t.Get<UserService>();
    auto& variables = t.Get<Varialbles>();
    variables.UserId.Show(user.IsAuthorized() && user.Account() ? user.Account()->userId : -1);
    variables.InstallationToken.Show(t.Get<Engine::Files::Preferences>().GetText(InstallationTokenKey));
}

Task<> ShowFirebaseIdWhenReady(Tester& t) {
    t.Get<Varialbles>().FirebaseId.Show(
        co_await t.Get<Services::Device::FirebaseAnalyticsInstanceIdProvider>().GetIdAsync());
}

void KeepPlayerInfoUpdated(Tester& t) {
    t.events.Bind(t.Get<Velmora::Login::LoginStatusDispatcher>().LoggedIn, [&t](const auto&) { ShowPlayerInfo(t); });
    ShowPlayerInfo(t);
    t.events.Bind(t.Get<Varialbles>().InstallationToken.changed, [&t](const std::string& token) {
        if (token.empty()) return;
        auto& preferences = t.Get<Engine::Files::Preferences>();
        preferences.SetText(InstallationTokenKey, token);
        preferences.Save();
    });
    t.Start(ShowFirebaseIdWhenReady(t));
}

constexpr Cheat RemoteConfiguration[] = {
    {"Fetch Config",
     [](Tester& t) {
         t.Start([](Tester& tester) -> Task<> {
             co_await tester.Get<Services::Configuration::SegmentationUpdatePolicyRunner>().Fetch();
         }(t));
     }},
};

std::string Indent(std::string_view json) {
    std::string text;
    size_t depth = 0;
    bool isInText = false;
    for (size_t i = 0; i < json.size(); ++i) {
        const char c = json[i];
        if (c == '"') isInText = !isInText;
        const bool opens = !isInText && (c == '{' || c == '[');
        const bool closes = !isInText && (c == '}' || c == ']');
        if (closes) text += "\n" + std::string(4 * --depth, ' ');
        text += c;
        if (isInText && c == '\\') text += json[++i];
        if (opens) ++depth;
        if (opens || (!isInText && c == ',')) text += "\n" + std::string(4 * depth, ' ');
    }
    return text;
}

void SendLogsToSlack(Tester& t) {
    t.Log("[DebugLogsCheatCatalog] Sending logs to Slack...");
    const std::string configs = Indent(Engine::ToJson(t.Get<Services::Configuration::GameplayRemoteConfigs>()));
    t.Start([](Tester& tester, std::string attached) -> Task<> {
        co_await tester.Get<SlackLogSender>().SendAsync({{"remote_configs.json", std::move(attached)}});
    }(t, configs));
}

void ShowBuildInfo(Tester& t) {
    const auto& account = t.Get<UserService>().Account();
    const auto& build = t.Get<Platform::BuildInfoProvider>();
    t.Log("[{0}] UserID: {1} | Branch: {2} | Build: {3} (app {4})", "DebugLogsCheatCatalog", account ? account->userId : 0,
          build.GetBranchName(), build.GetBuildVersion(), t.Get<Platform::Device>().applicationVersion);
}

constexpr Cheat Logs[] = {{"Send logs to Slack", SendLogsToSlack}, {"Show build info", ShowBuildInfo}};

}

CheatCatalog InfrastructureCheats() { return {CheatGroup::Infastructure, Infrastructure, KeepPlayerInfoUpdated}; }
CheatCatalog ConfigurationCheats() { return {CheatGroup::Infastructure, RemoteConfiguration}; }
CheatCatalog DebugLogsCheats() { return {CheatGroup::Logs, Logs}; }

}
