#include "Game/Gallery/Scenes/ShopScenes.h"

#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

std::vector<Scene> ShopScenes() {
    namespace GameWindowsNames = Services::Windows::GameWindowsNames;
    std::vector<Scene> scenes;
    for (const std::string look : {"classic", "new"}) {
        for (const std::string packs : {"", "bd_offer", "starterpack", "piggybank", "noadspack"}) {
            const std::string name = "Shop/" + (packs.empty() ? "Coins" : "Page with " + packs) + " " + look;
            scenes.push_back({name, [=](Engine::Application& application) -> std::shared_ptr<void> {
                                  auto stage = std::make_shared<WindowStage>(application);
                                  auto& shop =
                                      stage->Services().Get<Services::Configuration::ShopConfig>().shopBlocks.specialPacks;
                                  // Moves the pack of this scene to the top.
                                  for (auto& pack : shop) pack.priority = pack.id == packs;
                                  if (packs.empty()) shop.clear();
                                  application.templates.Create("Gallery/Bar", application.world.Root());
                                  stage->Open(GameWindowsNames::Hood);
                                  using Velmora::Windows::WindowRegistrationId;
                                  stage->Open(look == "new" ? WindowRegistrationId(GameWindowsNames::ShopView, "NewUi")
                                                            : WindowRegistrationId(GameWindowsNames::ShopView),
                                              Services::Windows::ShopWindowPayload{.placement = "main", .isSection = true});
                                  return stage;
                              }});
        }
    }
    return scenes;
}

}
