#include "Platform/Backend/Server.h"

#include <gtest/gtest.h>

#include "Engine/Web/Client.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Engine/Frame/LiveFrame.h"

namespace Platform::Backend {
namespace {

TEST(ServerTest, SlowCallsDoNotDelayOthersAndClientsNeedPermissionToCauseFaults) {
    const Engine::TemporaryFolder folder;
    folder.Write("content/level.json", "a level");
    for (const bool allowsFaults : {false, true}) {
        Server server({.gameEndPoint = "game", .content = folder / "content", .allowsFaults = allowsFaults});
        Engine::LiveFrame live;
        Engine::Web::Client client(live.frame);
        live.Finish(client.Send({.method = Engine::Web::Method::Post,
                                 .url = server.Url() + "/trouble",
                                 .body = R"({"route":"level","status":503})"}));
        const Engine::Web::Request level{.url = server.Url() + "/content/level.json"};
        EXPECT_EQ(live.Finish(client.Send(level)).status, allowsFaults ? 503 : 200);

        constexpr int Callers = 32;  // the maximum of simultaneous calls of one client
        server.SimulateFault({.route = "level", .times = Callers, .delaySeconds = 600});
        Engine::Web::Client others(live.frame);
        std::vector<Engine::Task<Engine::Web::Answer>> slow;
        for (int i = 0; i < Callers; ++i) slow.push_back(others.Send(level));
        EXPECT_TRUE(live.RunUntil([&] { return server.CallsTo("content/level.json") == 1 + Callers; }));
        EXPECT_EQ(live.Finish(client.Send(level)).status, 200);
        server.EndFaults();
    }
}

TEST(ServerTest, TheServerOnlyServesTheFilesOfItsFolder) {
    const Engine::TemporaryFolder folder;
    folder.Write("secret", "secret");
    folder.Write("content/en/level.json", "a level");
    Server server({.gameEndPoint = "game", .content = folder / "content"});
    Engine::LiveFrame live;
    Engine::Web::Client client(live.frame);
    const auto get = [&](const std::string& path) { return live.Finish(client.Send({.url = server.Url() + path})); };

    EXPECT_EQ(get("/content/en/level.json").body, "a level");
    EXPECT_EQ(get("/content/en/missing.json").status, 404);
    EXPECT_EQ(get("/content/%2e%2e/secret").status, 404);
    server.SimulateFault({.route = "content/en", .status = 503});
    EXPECT_EQ(get("/content/en/level.json").status, 503);
    folder.Write("content/en/level.json", "a better level");
    EXPECT_EQ(get("/content/en/level.json").body, "a better level");
    EXPECT_EQ(server.CallsTo("content/en/level.json"), 3);
}

}
}
