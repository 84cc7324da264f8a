#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/Catalogues/MetaServiceDebug.h"
#include "Game/Testers/ConsoleVariables.h"

namespace Game::Testers {

using Services::Configuration::Switched;

static constexpr Cheat MetaOld[] = {
    {"OLD Add Stars",
     [](Tester& t) {
         t.Start(t.Get<Switched<OldTown::IMetaService>>()->AddStarsAsync(t.Get<MetaVariables>().StartsAmount.Value()));
     }},
    {"OLD Purchase Object",
     [](Tester& t) {
         const auto& object = t.Get<MetaVariables>();
         t.Start(t.Get<Switched<OldTown::IMetaService>>()->PurchaseObjectAsync(
             {object.SceneId.Value(), object.BuildingId.Value(), object.Level.Value()}));
     }},
    {"OLD Purchase Scene (-1)", [](Tester& t) { t.Start(t.Get<MetaServiceDebug>().PurchaseObjectsMinusOne()); }},
    {"OLD Log Meta State",
     [](Tester& t) { t.Log("{0} {1}", OldTown::LogTag, t.Get<MetaServiceDebug>().StoreStateToString()); }},
    {"OLD Log Active Scene",
     [](Tester& t) { t.Log("{0} {1}", OldTown::LogTag, t.Get<MetaServiceDebug>().ActiveSceneToString()); }},
};

CheatCatalog MetaOldCheats() { return {CheatGroup::Meta, MetaOld}; }

}
