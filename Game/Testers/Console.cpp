#include "Game/Testers/Console.h"

#include <fstream>

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/TextField.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Modules/Logging/LogManager.h"

namespace Game::Testers {

using namespace Engine;
using Velmora::Logging::LogManager;

static constexpr const char* Tabs[] = {"Cheats", "Numbers", "Log"};
static constexpr std::uintmax_t MostLogBytes = 100'000;

void DestroyChildren(Object& parent) {
    while (!parent.Children().empty()) parent.Children().back()->Destroy();
}

void AddVariableRow(Templates& templates, Object& parent, const char* name, ConsoleVariable& variable, EventBinder& events,
                    const Templates::Parameters& parameters) {
    Templates::Parameters all = parameters;
    all["name"] = name;
    all["letters"] = variable.IsText() ? "Any" : "Number";
    Object& row = templates.Create("Testers/Variable", parent, all);
    auto& field = *row.Find("Input")->Get<TextField>();
    field.SetText(variable.Text());
    events.Bind(field.ended, [&variable, &field](const std::string& text) {
        variable.Write(text);
        field.SetText(variable.Text());
    });
}

static bool Holds(std::string_view text, std::string_view part) {
    using Services::Texts::ToSmall;
    return part.empty() || !std::ranges::search(text, part, {}, ToSmall, ToSmall).empty();
}

Console::Console(Container& services, Object& page) : ServiceUser(services), m_page(page) {
    const auto on = [this](const char* name, auto press) {
        m_events.push_back(m_panel.Find(name)->Get<Button>()->clicked.Subscribe(press));
    };
    on("Close", [this] { Hide(); });
    on("Cheats/Reset", [this] { m_quick.ResetToDefaults(); });
    on("Log/Clear", [this] { ClearLog(); });
    m_events.push_back(Get<Tester>().ConsoleHidden.Subscribe([this] { Hide(); }));
    m_events.push_back(Get<Tester>().LogCleared.Subscribe([this] { ClearLog(); }));
    for (const std::string tab : Tabs) on(("Tabs/" + tab + "Tab").c_str(), [this, tab] { Open(tab); });
    m_events.push_back(m_panel.Find("Cheats/Search")->Get<TextField>()->changed.Subscribe([this](const std::string&) {
        Search();
        m_panel.Find("Cheats/List")->Get<ScrollView>()->SetPosition(0);
    }));
    m_events.push_back(m_quick.Changed.Subscribe([this] {
        if (m_page.IsActive()) Search();
    }));
    m_events.push_back(
        news.Subscribe([this](const std::string& text) { m_panel.Find("News")->Get<Label>()->SetText(text); }));

    m_panel.Find("Cheats/List")
        ->GetInChildren<RecyclingList>()
        ->Show(
            0, [this](Object& parent) -> Object& { return MakeRow(parent); },
            [this](Object& row, size_t index) { Fill(row, m_lines[index]); });
    m_panel.Find("Log/List")
        ->GetInChildren<RecyclingList>()
        ->Show(
            0, [this](Object& parent) -> Object& { return Get<Templates>().Create("Testers/LogRow", parent); },
            [this](Object& row, size_t index) { row.Find("Text")->Get<Label>()->SetText(m_log[index]); });
}

void Console::Show(const std::string& tab) {
    m_page.SetActive(true);
    m_panel.Find("Cheats/Search")->Get<TextField>()->SetText("");
    m_panel.Find("News")->Get<Label>()->SetText("");
    Open(tab);
}

void Console::Open(const std::string& tab) {
    for (const std::string each : Tabs) {
        m_panel.Find(each)->SetActive(each == tab);
        m_panel.Find("Tabs/" + each + "Tab")->Get<Image>()->SetSprite(each == tab ? "button-green" : "button-grey");
    }
    Search();
    ShowVariables();
    ShowLog();
}

void Console::Search() {
    std::string wanted = m_panel.Find("Cheats/Search")->Get<TextField>()->Text();
    wanted.erase(0, wanted.find_first_not_of(' '));
    wanted.erase(wanted.find_last_not_of(' ') + 1);

    std::vector<CheatGroup> groups;
    for (const SimpleCheat& cheat : m_registry.Cheats()) {
        if (std::ranges::find(groups, cheat.group) == groups.end()) groups.push_back(cheat.group);
    }
    m_lines.clear();
    for (const CheatGroup group : groups) {
        bool hasHeading = false;
        for (const SimpleCheat& cheat : m_registry.Cheats()) {
            if (cheat.group != group || !(Holds(cheat.name, wanted) || Holds(NameOf(group), wanted))) continue;
            if (!std::exchange(hasHeading, true)) m_lines.push_back({&cheat, true});
            m_lines.push_back({&cheat, false});
        }
    }
    m_panel.Find("Cheats/List")->GetInChildren<RecyclingList>()->Show(m_lines.size());
}

Object& Console::MakeRow(Object& parent) {
    Object& row = Get<Templates>().Create("Testers/CheatRow", parent);
    m_rowEvents.Bind(row.Find("Cheat")->Get<Button>()->clicked, [this, &row] { Run(*m_rows.at(&row)); });
    m_rowEvents.Bind(row.Find("Cheat/Star")->Get<Button>()->clicked,
                     [this, &row] { m_quick.Toggle(CheatRegistry::GetId(*m_rows.at(&row))); });
    return row;
}

void Console::Fill(Object& row, const Line& line) {
    m_rows[&row] = line.cheat;
    row.Find("Group")->SetActive(line.isHeading);
    row.Find("Cheat")->SetActive(!line.isHeading);
    row.Find("Group")->Get<Label>()->SetText(std::string(NameOf(line.cheat->group)));
    row.Find("Cheat/Name")->Get<Label>()->SetText(line.cheat->name);
    row.Find("Cheat/Star/Icon")->Get<Image>()->color.a = m_quick.IsPinned(CheatRegistry::GetId(*line.cheat)) ? 1 : 0.2f;
}

void Console::Run(const SimpleCheat& cheat) {
    try {
        cheat.action();
        news.Fire("Done: " + cheat.name);
    } catch (const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error(error, "[Cheats] {0} failed", CheatRegistry::GetId(cheat));
        news.Fire("Failed: " + std::string(error.what()));
    }
}

void Console::ShowVariables() {
    Object& content = *m_panel.Find("Numbers/List/Content");
    m_variableEvents.Dispose();
    DestroyChildren(content);
    for (const ConsoleVariables* variables : Services().All<ConsoleVariables>()) {
        for (ConsoleVariable* variable : variables->All()) {
            AddVariableRow(Get<Templates>(), content, variable->Name(), *variable, m_variableEvents,
                           {{"width", "920"}, {"share", "0.6"}});
        }
    }
}

void Console::ShowLog() {
    const auto file = Get<LogManager>().PathToLogs();
    std::error_code missing;
    const std::uintmax_t size = std::filesystem::file_size(file, missing);
    m_log.clear();
    if (!missing) {
        const std::uintmax_t tail = size > MostLogBytes ? size - MostLogBytes : 0;
        std::ifstream log(file);
        log.seekg(static_cast<std::streamoff>(std::max(std::min(m_logBegin, size), tail)));
        for (std::string line; std::getline(log, line);) m_log.push_back(std::move(line));
        std::ranges::reverse(m_log);
    }
    m_panel.Find("Log/List")->GetInChildren<RecyclingList>()->Show(m_log.size());
}

void Console::ClearLog() {
    std::error_code missing;
    const std::uintmax_t size = std::filesystem::file_size(Get<LogManager>().PathToLogs(), missing);
    m_logBegin = missing ? 0 : size;
    ShowLog();
}

}
