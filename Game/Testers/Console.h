#pragma once

#include "Engine/Application/Application.h"
#include "Engine/Interface/RecyclingList.h"
#include "Game/Testers/CheatRegistry.h"
#include "Game/Testers/ConsoleVariables.h"
#include "Game/Testers/QuickCheatsService.h"

namespace Game::Testers {

void DestroyChildren(Engine::Object& parent);

void AddVariableRow(Engine::Templates& templates, Engine::Object& parent, const char* name, ConsoleVariable& variable,
                    Engine::EventBinder& events, const Engine::Templates::Parameters& parameters = {});

// The page with all cheats, all variables and the log.
class Console : Engine::ServiceUser {
public:
    Console(Engine::Container& services, Engine::Object& page);

    // `tab` is "Cheats", "Numbers" or "Log".
    void Show(const std::string& tab = "Cheats");
    void Hide() { m_page.SetActive(false); }
    // Hides the current lines of the log.
    void ClearLog();

    void Run(const SimpleCheat& cheat);
    // Fires after a cheat has run, with a text such as "Done: Win Level".
    Engine::Signal<const std::string&> news;

private:
    // For the heading of a group, `cheat` is a cheat of this group.
    struct Line {
        const SimpleCheat* cheat;
        bool isHeading;
    };

    void Open(const std::string& tab);
    void Search();
    Engine::Object& MakeRow(Engine::Object& parent);
    void Fill(Engine::Object& row, const Line& line);
    void ShowVariables();
    void ShowLog();

    Engine::Object& m_page;
    Engine::Object& m_panel = *m_page.Find("Panel");
    CheatRegistry& m_registry = Get();
    QuickCheatsService& m_quick = Get();
    std::vector<Line> m_lines;
    std::map<const Engine::Object*, const SimpleCheat*> m_rows;
    std::vector<std::string> m_log;
    std::uintmax_t m_logBegin = 0;
    Engine::EventBinder m_rowEvents;
    Engine::EventBinder m_variableEvents;
    std::vector<Engine::Subscription> m_events;
};

}
