#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Session/PlayedLevel.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/CheatRegistry.h"
#include "Game/Testers/ConsoleVariables.h"
#include "Game/Testers/QuickCheatsService.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Testers {
namespace {

using Services::Inventory::InventoryService;
namespace InventoryElements = Services::Inventory::InventoryElements;

struct CheatsTest : Services::PlayerFixture {
    CheatsTest() {
        container.Instance(preferences);
        container.Single<Velmora::Layers::LayerCommunicatorService>(
            [](auto&) { return std::make_unique<Velmora::Layers::LayerCommunicatorService>(); });
        Register<Session::CurrentLevel>(container);
        Register<Tester>(container);
        Register<Varialbles, ConsoleVariables>(container);
    }
    Engine::Files::Preferences preferences{folder.Path() / "preferences.json", errors};
    std::string Pinned() {
        std::string ids;
        const QuickCheatsService next(container);
        for (const std::string& id : next.PinnedIds()) ids += id + "|";
        return ids;
    }
};

TEST_F(CheatsTest, AmountsNeverBecomeNegativeAndAreSaved) {
    CheatRegistry registry(Get<Tester>(), {CurrencyCheats()});
    registry.EnsureInitialized();
    const auto run = [&](const char* name) { registry.TryGet("[Currency] " + std::string(name))->action(); };
    auto& progress = Data().userProgress;
    progress.boosterHintCount = 4;
    run("Remove 10 hints");
    EXPECT_EQ(progress.boosterHintCount, 0);
    run("Add 10 hints");
    EXPECT_EQ(progress.boosterHintCount, 10);

    auto& numbers = Get<Varialbles>();
    numbers.BoosterUndo.Write("-3");
    EXPECT_EQ(progress.boosterUndoCount, 0);
    for (const char* coins : {"300", "50", "-1", "12x"}) numbers.Coins.Write(coins);
    EXPECT_EQ(Get<InventoryService>().Get(InventoryElements::Coins).count, 0);
    numbers.Coins.Write("70");
    EXPECT_EQ(Get<InventoryService>().Get(InventoryElements::Coins).count, 70);

    // The next start restores the entered value of Coins. LivesAddAmount was never entered, so it has its default.
    EXPECT_EQ(Varialbles(container).Coins.Value(), 70);
    EXPECT_EQ(Varialbles(container).LivesAddAmount.Value(), 1);
}

TEST_F(CheatsTest, ADuplicateCheatIsIgnoredAndAFailedInitializationCanBeRepeated) {
    static int failures;
    static std::string ran;
    failures = 1;
    ran.clear();
    static constexpr Cheat First[] = {{"Win", [](Tester&) { ran += "first "; }}};
    static constexpr Cheat Second[] = {{"Win", [](Tester&) { ran += "second "; }},
                                       {"Lose", [](Tester&) { ran += "lose "; }}};
    CheatRegistry registry(Get<Tester>(), {{CheatGroup::Gameplay, First}, {CheatGroup::Gameplay, Second, [](Tester&) {
                                                                               if (failures-- > 0)
                                                                                   throw std::runtime_error("not yet");
                                                                           }}});
    EXPECT_FALSE(registry.TryGet("[Gameplay] Win"));
    EXPECT_THROW(registry.EnsureInitialized(), std::runtime_error);
    registry.EnsureInitialized();
    registry.EnsureInitialized();
    EXPECT_EQ(registry.Cheats().size(), 2U);
    registry.TryGet("[Gameplay] Win")->action();
    registry.TryGet("[Gameplay] Lose")->action();
    EXPECT_EQ(ran, "first lose ");
}

TEST_F(CheatsTest, EveryCheatHasAUniqueId) {
    size_t count = 0;
    std::set<std::string> ids;
    for (const CheatCatalog& catalog : AllCatalogues()) {
        for (const Cheat& cheat : catalog.cheats) {
            ++count;
            ids.insert(CheatRegistry::GetId({catalog.group, cheat.name, {}}));
        }
    }
    EXPECT_EQ(ids.size(), count);
    const QuickCheatsService quick(container);
    for (const std::string& id : quick.PinnedIds()) EXPECT_TRUE(ids.contains(id)) << id;
}

TEST_F(CheatsTest, PinnedCheatsAreRestoredAtTheNextStart) {
    const std::string defaults = Pinned();
    EXPECT_FALSE(preferences.Has(QuickCheatsService::Key));
    QuickCheatsService quick(container);
    int changes = 0;
    const auto changed = quick.Changed.Subscribe([&] { ++changes; });
    while (!quick.PinnedIds().empty()) quick.Toggle(std::string(quick.PinnedIds().front()));
    EXPECT_EQ(Pinned(), "");
    quick.Pin("b");
    quick.Pin("b");
    quick.Pin("");
    quick.Unpin("x");
    quick.Toggle("a");
    EXPECT_EQ(Pinned(), "b|a|");
    EXPECT_EQ(changes, 8);
    preferences.SetText(QuickCheatsService::Key, "b\n\n  \na\nb");
    EXPECT_EQ(Pinned(), "b|a|");
    quick.ResetToDefaults();
    EXPECT_EQ(Pinned(), defaults);
}

}
}
