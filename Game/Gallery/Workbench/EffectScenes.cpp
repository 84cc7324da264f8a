#include "Game/Gallery/Workbench/EffectScenes.h"

#include "Engine/Scene/Camera.h"
#include "Game/Board/Cards/Card.h"

namespace Game::Gallery::inline Workbench {

using namespace Board;
using namespace Engine;
using Core::operator|;
using enum Core::CardState;

namespace {

Object& SetTableNearBy(Application& application) {
    auto& table = application.templates.Create("Gallery/Table", application.world.Root(), {{"size", "4"}});
    application.SetCamera(table.Find("Camera")->Get<Camera>());
    return table;
}

Card& LayCard(Application& application, Object& table, const char* kind, const char* word, Vector2 position) {
    auto& card = *application.templates.Create(std::string("Board/") + kind, table).Get<Card>();
    card.Print({.word = word});
    card.PlaceOn(table, position, 1);
    card.ChangeState(Available | Above);
    return card;
}

}

std::vector<Scene> EffectScenes() {
    constexpr struct {
        const char* name;
        const char* effect;
        Vector2 position;
        const char* card = "WordCard";
        int stones = 0;
    } effects[] = {
        {"Emoji", "Board/Feedback/Emoji", {1.325f, 1.75f}},
        {"Lock breaks", "Board/Lockers/Break"},
        {"Golden appears", "Board/GoldenCards/Appear", {}, "WordCard", 4},
        {"Golden loses a stone", "Board/GoldenCards/Loss", {}, "WordCard", 1},
        {"Golden loses its last stone", "Board/GoldenCards/LastLoss"},
        {"Golden pays", "Board/GoldenCards/Bonus"},
        {"Crown", "Board/Events/Crown"},
        {"Magnet", "Board/Boosters/Magnet"},
        {"Hammer", "Board/Boosters/Hammer"},
        {"Bubble", "Board/Feedback/Bubble", {1.325f, 1.75f}},
    };
    std::vector<Scene> scenes;
    for (const auto& shown : effects) {
        scenes.push_back({std::string("Effects/") + shown.name, [shown](Application& application) -> std::shared_ptr<void> {
                              auto& table = SetTableNearBy(application);
                              auto& card = LayCard(application, table, shown.card, "VIOLIN", {0, 0});
                              card.SetFacade(CardFacade::Golden, shown.stones > 0);
                              application.templates.Create(shown.effect, table).SetPosition(shown.position);
                              return nullptr;
                          }});
    }
    return scenes;
}

}
