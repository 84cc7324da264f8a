#include "Game/Testers/SlackLogSender.h"

#include <httplib.h>

#include "Modules/Logging/LogManager.h"
#include "Modules/User/UserService.h"
#include "Platform/Device/BuildInfoProvider.h"
#include "Platform/Device/Device.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Engine/Frame/LiveFrame.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Game::Testers {
namespace {

struct Chat {
    Chat() {
        server.Post("/api/files.getUploadURLExternal", [this](const auto& request, auto& response) {
            calls.push_back(request.get_header_value("Authorization") + " " + request.get_param_value("filename") + " " +
                            request.get_param_value("length"));
            response.set_content(place, "application/json");
        });
        server.Post("/upload", [this](const auto& request, auto&) {
            const auto file = request.get_file_value("file");
            calls.push_back(request.get_header_value("Authorization") + file.content_type + " " + file.filename + " " +
                            std::to_string(file.content.size()));
        });
        server.Post("/api/files.completeUploadExternal", [this](const auto& request, auto& response) {
            calls.push_back(request.get_param_value("files") + " " + request.get_param_value("channel_id"));
            comment = request.get_param_value("initial_comment");
            response.set_content(R"({"ok":true})", "application/json");
        });
        port = server.bind_to_any_port("127.0.0.1");
        place = R"({"ok":true,"upload_url":")" + Url() + R"(upload","file_id":"F1"})";
        thread = std::thread([this] { server.listen_after_bind(); });
    }
    ~Chat() {
        server.stop();
        thread.join();
    }
    std::string Url() const { return "http://127.0.0.1:" + std::to_string(port) + "/"; }

    httplib::Server server;
    int port = 0;
    std::thread thread;
    std::string place;  // the answer to the first call: where to upload the file
    std::vector<std::string> calls;
    std::string comment;
};

struct SlackLogSenderTest : testing::Test {
    SlackLogSenderTest() {
        container.Instance(live.frame);
        container.Instance(client);
        container.Instance(logs);
        container.Instance(log).As<Velmora::Logging::IGlobalLogger, Velmora::Logging::ILogger>();
        container.Instance(user);
        container.Instance(build);
        container.Instance(device);
        device.model = "Phone";
        device.operatingSystem = "OS 1";
    }
    void Configure(const std::string& token) {
        folder.Write("SlackLogSettings.json",
                     R"({"apiUrl":")" + chat.Url() + R"(","botToken":")" + token + R"(","channelId":"C1"})");
    }

    Chat chat;
    Engine::TemporaryFolder folder;
    Engine::LiveFrame live;
    Engine::Web::Client client{live.frame};
    Velmora::Logging::LogManager logs{folder.Path(), Velmora::Logging::InTerminal::No};
    Velmora::Logging::LogRecorder log;
    Velmora::User::UserService user;
    Platform::BuildInfoProvider build{Platform::BuildInfo{7}, Platform::BuildBranchInfo{"main", ""}};
    Platform::Device device;
    Engine::Container container;
};

TEST_F(SlackLogSenderTest, TheLogIsUploadedWithDetailsAboutThePlayerAndThePhone) {
    Configure("secret");
    user.UpdateAccount(Velmora::User::UserInfo{.userId = 12});
    SlackLogSender sender(container);
    EXPECT_TRUE(live.Finish(sender.SendAsync({{"remote_configs.json", "{}"}, {"", "nameless"}})));
    ASSERT_EQ(chat.calls.size(), 3U);
    const std::string name = chat.calls[0].substr(14, 27);
    const std::string size = chat.calls[0].substr(42);
    EXPECT_TRUE(name.starts_with("logs_12_") && name.ends_with(".zip")) << name;
    EXPECT_EQ(chat.calls[0], "Bearer secret " + name + " " + size);
    EXPECT_EQ(chat.calls[1], "application/zip " + name + " " + size);
    EXPECT_EQ(chat.calls[2], R"([{"id":"F1","title":")" + name + R"("}] C1)");
    EXPECT_EQ(chat.comment,
              ":page_facing_up: *Client Logs* | Development\n\n"
              "*UserID:* `12` | *App Version:* `1.15.0` | *Build:* `7`\n"
              "*Branch:* `main` | *Commit:* `-`\n*Device:* `Phone` | *OS:* `OS 1`");
    for (const std::string& line : log.lines) EXPECT_EQ(line.find("secret"), std::string::npos) << line;
}

TEST_F(SlackLogSenderTest, FailedUploadsAreReported) {
    Configure("");
    EXPECT_FALSE(live.Finish(SlackLogSender(container).SendAsync()));
    EXPECT_TRUE(chat.calls.empty());

    Configure("secret");
    for (const char* place : {R"({"ok":false,"error":"no_permission"})", R"({"ok":true,"file_id":"F1"})", "<html>"}) {
        chat.place = place;
        chat.calls.clear();
        SlackLogSender sender(container);
        EXPECT_FALSE(live.Finish(sender.SendAsync())) << place;
        EXPECT_EQ(chat.calls.size(), 1U) << place;
    }
    chat.place = R"({"ok":true,"upload_url":")" + chat.Url() + R"(gone","file_id":"F1"})";
    SlackLogSender sender(container);
    EXPECT_FALSE(live.Finish(sender.SendAsync()));
    EXPECT_NE(log.lines.back().find("[SlackLogSender] Failed to send logs to Slack: "), std::string::npos);
}

}
}
