#include "Game/Gallery/Scenes/BoardScenes.h"

#include "Engine/Scene/Camera.h"
#include "Game/Board/Cards/Card.h"

namespace Game::Gallery::inline Scenes {

using namespace Board;
using namespace Engine;
using Core::operator|;
using enum Core::CardState;

namespace {

Object& SetTable(Application& application, const std::string& look) {
    auto& table = application.templates.Create("Gallery/Table", application.world.Root(), {{"look", look}});
    application.SetCamera(table.Find("Camera")->Get<Camera>());
    return table;
}

constexpr struct {
    const char* name;
    const char* word;
    CardFacade facade = CardFacade::None;
} Kinds[] = {
    {"WordCard", "VIOLIN"},
    {"WordCard", "THERMO<br>METER", CardFacade::Ordered},
    {"CategoryCard", "THINGS WITH A NECK"},
    {"CategoryCard", "FRUIT", CardFacade::Golden},
    {"PuzzleTopCard", "SUN"},
    {"PuzzleBottomCard", "FLOWER"},
    {"JokerCard", ""},
    {"MagnetCard", ""},
    {"HammerCard", ""},
};

constexpr Core::CardState CardStates[] = {
    Available | Above, Available | Under | PlayStack, Stock | Under, Hidden, Locked | Above, Locked | Hidden,
};

void LayOutCards(Application& application, Object& table, const std::string& look) {
    float x = -12.8f;
    for (const auto& kind : Kinds) {
        float y = 11;
        for (const auto state : CardStates) {
            auto& card =
                *application.templates.Create(std::string("Board/") + kind.name, table, {{"look", look}}).Get<Card>();
            card.Print({.word = kind.word});
            card.SetCount(2, 5);
            card.SetFacade(kind.facade, true);
            if (kind.facade == CardFacade::Golden) card.SetGolden(4);
            card.SetLock(kind.facade == CardFacade::None ? Core::LockerType::Yellow : Core::LockerType::Red, 1, 3);
            if (state == Hidden) card.SetKey(Core::LockerType::Orange);
            card.SetBadge(state == (Available | Above) ? 4 : 0);
            card.PlaceOn(table, {x, y}, 1);
            card.ChangeState(state);
            y -= 4.3f;
        }
        x += 3.2f;
    }
}

}

Scene CardsScene(std::string look) {
    return {"Board/Cards " + look,
            [look](Application& application) -> std::shared_ptr<void> {
                auto& cards = SetTable(application, look).AddChild("Cards");
                cards.SetScale(0.52f);
                LayOutCards(application, cards, look);
                return nullptr;
            },
            "Every kind of card in its main states"};
}

}
