#include "Game/Gallery/Scenes/LosingScenes.h"

#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

using namespace Services::Windows;

Scene GiveUpScene() {
    return {"Gallery/GiveUp", [](Engine::Application& application) -> std::shared_ptr<void> {
                application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", "classic"}});
                auto stage = std::make_shared<WindowStage>(application);
                stage->Open(
                    GameWindowsNames::AreYouSureGeneralPopup,
                    AreYouSureGeneralPayload{.progressLooseList = {{AreYouSureProgressDataType::WinStreakEvent, "3/4"},
                                                                   {AreYouSureProgressDataType::CascadeEvents, "12"},
                                                                   {AreYouSureProgressDataType::LavaQuestEvent, "3/5"}},
                                             .callingSource = AreYouSureCallingSource::OutOfMoves});
                return stage;
            }};
}

}
