#include "Game/Gallery/Scenes/AccountScenes.h"

#include "Game/Account/SavePopups.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

using namespace Services::Windows;

Scene SaveConflictScene() {
    return {"Gallery/TwoGames", [](Engine::Application& application) -> std::shared_ptr<void> {
                application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", "classic"}});
                auto stage = std::make_shared<WindowStage>(application);
                stage->Open(
                    GameWindowsNames::CloudSaveConflictPopup,
                    Account::CloudSaveConflictPopupPayload{{.level = 5, .coins = 350}, {.level = 84, .coins = 1640}, {}});
                return stage;
            }};
}

}
