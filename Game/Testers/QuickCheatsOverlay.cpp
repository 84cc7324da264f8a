#include "Game/Testers/QuickCheatsOverlay.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Game/Testers/QuickCheatsFab.h"
#include "Platform/Device/BuildInfoProvider.h"
#include "Platform/Device/Device.h"

namespace Game::Testers {

using namespace Engine;

static constexpr float PinnedItemHeight = 72;
static constexpr float PinnedSpacing = 8;
static constexpr float EmptyHintHeight = 70;
static constexpr float MaxPinnedListHeight = 900;

QuickCheatsOverlay& QuickCheatsOverlay::Create(Container& services) {
    Object& object = services.Get<Templates>().Create("Testers/QuickCheats", services.Get<Engine::World>().Root());
    object.SetName("QuickCheatsOverlay");
    auto& overlay = object.Add<QuickCheatsOverlay>(services);
    overlay.Initialize();
    return overlay;
}

void QuickCheatsOverlay::Initialize() {
    Object& area = *Owner().Find("SafeArea");
    m_console.emplace(Services(), *area.Find("EditPanel"));

    auto& fab = area.Find("FAB")->Add<QuickCheatsFab>();
    m_events.push_back(fab.Clicked.Subscribe([this, &area] { ShowStrip(!area.Find("Strip")->IsActiveSelf()); }));
    m_events.push_back(area.Find("StripBackdrop")->Get<Button>()->clicked.Subscribe([this] { ShowStrip(false); }));
    m_events.push_back(area.Find("Strip/EditButton")->Get<Button>()->clicked.Subscribe([this] { m_console->Show(); }));
    m_events.push_back(m_quick.Changed.Subscribe([this] { ShowPinned(); }));
    m_events.push_back(m_console->news.Subscribe(
        [&area](const std::string& text) { area.Find("Strip/BuildInfo")->Get<Label>()->SetText(text); }));
    ShowPinned();
}

void QuickCheatsOverlay::ShowStrip(bool isShown) {
    Object& strip = *Owner().Find("SafeArea/Strip");
    strip.SetActive(isShown);
    Owner().Find("SafeArea/StripBackdrop")->SetActive(isShown);
    if (!isShown) return;

    const std::string build = Get<Platform::BuildInfoProvider>().GetBuildVersion();
    strip.Find("BuildInfo")
        ->Get<Label>()
        ->SetText("v" + Get<Platform::Device>().applicationVersion + " #" + (build.empty() ? "0000" : build));
    // Creates the rows again, because cheats and the console may have changed the values.
    Object& rows = *strip.Find("Variables");
    m_variableEvents.Dispose();
    DestroyChildren(rows);
    auto& numbers = Get<Varialbles>();
    const std::pair<const char*, ConsoleVariable&> all[] = {{"Level", numbers.Level},
                                                            {"Hint", numbers.BoosterHint},
                                                            {"Moves", numbers.Moves},
                                                            {"Installation Token", numbers.InstallationToken},
                                                            {"Firebase ID", numbers.FirebaseId}};
    for (const auto& [name, variable] : all) AddVariableRow(Get<Templates>(), rows, name, variable, m_variableEvents);
}

void QuickCheatsOverlay::ShowPinned() {
    Object& list = *Owner().Find("SafeArea/Strip/PinnedScroll");
    Object& rows = *list.Find("Content");
    m_pinnedEvents.Dispose();
    DestroyChildren(rows);

    int count = 0;
    for (const std::string& id : m_quick.PinnedIds()) {
        const SimpleCheat* cheat = m_registry.TryGet(id);
        if (!cheat) continue;
        ++count;
        Object& row = Get<Templates>().Create("Testers/PinnedCheat", rows);
        row.SetName("Cheat (" + id + ")");
        row.Get<Label>()->SetText(cheat->name);
        m_pinnedEvents.Bind(row.Get<Button>()->clicked, [this, cheat] { m_console->Run(*cheat); });
    }
    float height = EmptyHintHeight;
    if (m_quick.PinnedIds().empty()) {
        Get<Templates>().Create("Testers/NothingPinned", rows);
    } else {
        height = static_cast<float>(count) * PinnedItemHeight + static_cast<float>(std::max(count - 1, 0)) * PinnedSpacing;
    }
    list.Get<LayoutElement>()->preferred.y = std::min(height, MaxPinnedListHeight);
}

}
