#include "Platform/Backend/Server.h"

#include <gtest/gtest.h>

#include "Engine/Web/Client.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Engine/Frame/LiveFrame.h"

namespace Platform::Backend {
namespace {

TEST(ServerTest, ServesTheFilesOfItsFolderAndNoOthers) {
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
    server.Cause({.route = "content/en", .status = 503});
    EXPECT_EQ(get("/content/en/level.json").status, 503);
    folder.Write("content/en/level.json", "a better level");
    EXPECT_EQ(get("/content/en/level.json").body, "a better level");
    EXPECT_EQ(server.CallsTo("content/en/level.json"), 3);
}

}
}
