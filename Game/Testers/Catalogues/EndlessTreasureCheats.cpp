#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/Testers/Catalogues/Catalogues.h"

namespace Game::Testers {

using LiveOps::EndlessTreasure::EndlessTreasureService;

template <void (EndlessTreasureService::*Do)()>
static void Treasure(Tester& t) {
    (t.Get<EndlessTreasureService>().*Do)();
}

static constexpr Cheat EndlessTreasure[] = {
    {"Reset progress (same event config, same period)", Treasure<&EndlessTreasureService::ResetPeriodState>},
    {"Full reset (first event config, current device TZ)", Treasure<&EndlessTreasureService::ResetActivationState>},
    {"Complete all steps", Treasure<&EndlessTreasureService::CompleteAllSteps>},
    {"Force show popup", Treasure<&EndlessTreasureService::ForceShowPopup>},
    {"Toggle layout (compact/extended)", Treasure<&EndlessTreasureService::ToggleLayout>},
};

CheatCatalog EndlessTreasureCheats() { return {CheatGroup::EndlessTreasure, EndlessTreasure}; }

}
