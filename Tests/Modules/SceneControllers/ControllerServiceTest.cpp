#include "Engine/Assets/SpriteStore.h"
#include "Engine/Objects/World.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/SceneControllers/ControllerService.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::SceneControllers {
namespace {

struct Board : BaseControllerBehaviour {
    std::string look;
    bool isReady = false;
    void PreInitialize() override { look += "!"; }
    Engine::Task<> Load() override {
        isReady = true;
        co_return;
    }
    RECORD(Board);
};
RECORD_MEMBERS(Board, "Board", look)

struct Session : BaseLogicController<Board> {
    using BaseLogicController::Behaviour;
};

struct Market : BaseControllerBehaviour {};
struct MarketSession : BaseLogicController<Market> {};

struct ControllerServiceTest : FrameworkTest {
    Engine::World world{frame};
    Engine::ComponentTypes types;
    Engine::Templates templates{folder.Path(), types};
    Engine::Assets::SpriteStore sprites;
    Assets::AssetsLoaderService assets{{templates, sprites}, world, logger, nullptr, {}};
    std::optional<ControllerService> controllers;

    IControllerLogic* Get(const std::string& id) {
        return controllers->GetControllerAsync(id, container.Get<Memory::MemoryContextRoot>().MemoryContext()).Take();
    }

    ControllerServiceTest() {
        types.Add<Board>("Board");
        folder.Write("Old.xml", "<template><object><Board look='old'/></object></template>");
        folder.Write("New.xml", "<template><object><Board look='new'/></object></template>");
        folder.Write("Empty.xml", "<template><object/></template>");
        container.Transient<Session>([](Engine::Container&) { return std::make_unique<Session>(); });
        RegisterController<Session>(container, "Level", "Old");
        RegisterController<Session>(container, "Broken", "Missing");
        RegisterController<Session>(container, "Empty", "Empty");
        RegisterController<Session>(container, "Level", "New");
        container.Transient<MarketSession>([](Engine::Container&) { return std::make_unique<MarketSession>(); });
        RegisterController<MarketSession>(container, "Market", "Old");
        controllers.emplace(container, assets, world.Root(), logger);
    }
};

TEST_F(ControllerServiceTest, AControllerStaysInTheSceneUntilItIsReleased) {
    auto* session = static_cast<Session*>(Get("Level"));
    EXPECT_EQ(session->Behaviour().look, "new!");
    session->Load().Take();
    EXPECT_TRUE(session->Behaviour().isReady);
    EXPECT_THROW(Get("Level"), std::logic_error);
    EXPECT_EQ(world.Root().Children().size(), 1u);
    controllers->ReleaseController("Level");
    EXPECT_TRUE(world.Root().Children().empty());
    EXPECT_NE(Get("Level"), nullptr);
}

TEST_F(ControllerServiceTest, ABehaviourOfTheWrongTypeIsRemoved) {
    EXPECT_THROW(Get("Market"), std::bad_cast);
    EXPECT_TRUE(world.Root().Children().empty());
}

TEST_F(ControllerServiceTest, ControllersThatCannotBeCreatedAreLogged) {
    for (const std::string id : {"Unknown", "Broken", "Empty"}) EXPECT_EQ(Get(id), nullptr);
    controllers->ReleaseController("Broken");
    EXPECT_EQ("\n" + Log(), R"(
Error: [ControllerService] Can't find controller info for id Unknown
Error: [AssetsLoaderService] Error occurred during loading asset at address Missing. there is no template 'Missing'
Error: [ControllerService] Can't create controller behaviour for id Broken
Error: [ControllerService] Can't create controller behaviour for id Empty
Error: [ControllerService] Can't find controller data for id Broken
)");
    EXPECT_TRUE(world.Root().Children().empty());
}

}
}
