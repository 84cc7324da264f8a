#include "Engine/Objects/World.h"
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

struct ControllerServiceTest : FrameworkTest {
    Engine::World world{frame};
    Engine::ComponentTypes types;
    Engine::Templates templates{folder.Path(), types};
    std::optional<ControllerService> controllers;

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
        controllers.emplace(container, templates, world.Root(), logger);
    }
};

TEST_F(ControllerServiceTest, AControllerStandsInTheSceneUntilItIsReleased) {
    auto* session = static_cast<Session*>(controllers->GetController("Level"));
    EXPECT_EQ(session->Behaviour().look, "new!");
    session->Load().Take();
    EXPECT_TRUE(session->Behaviour().isReady);
    EXPECT_THROW(controllers->GetController("Level"), std::logic_error);
    EXPECT_EQ(world.Root().Children().size(), 1u);
    controllers->ReleaseController("Level");
    EXPECT_TRUE(world.Root().Children().empty());
    EXPECT_NE(controllers->GetController("Level"), nullptr);
}

TEST_F(ControllerServiceTest, SaysWhatCannotBeMade) {
    for (const std::string id : {"Unknown", "Broken", "Empty"}) EXPECT_EQ(controllers->GetController(id), nullptr);
    controllers->ReleaseController("Broken");
    EXPECT_EQ("\n" + Log(), R"(
Error: [ControllerService] Can't find controller info for id Unknown
Error: [ControllerService] Broken: there is no template 'Missing'
Error: [ControllerService] Can't create controller behaviour for id Broken
Error: [ControllerService] Can't create controller behaviour for id Empty
Error: [ControllerService] Can't find controller data for id Broken
)");
    EXPECT_TRUE(world.Root().Children().empty());
}

}
}
