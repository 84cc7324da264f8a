#pragma once

#include "Game/LiveOps/LavaQuest/LavaQuestService.h"
#include "Game/Session/MiniGames.h"

namespace Game::LiveOps::LavaQuest {

// Leads to the lake: from home, and by itself after a level in which something has happened.
class LavaQuestLauncher : public Session::IMiniGameLauncher, public Session::IMiniGameResumeSource, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // `source` is by what analytics knows where the player came from.
    void Launch(std::string source);
    const std::string& InvokeSource() const { return m_invokeSource; }

    std::string MiniGameId() const override { return std::string(Services::LiveOps::FeatureIds::LavaQuest); }
    std::unique_ptr<Session::IMiniGameLogicController> CreateLogicController() override;

    bool HasPending() const override;
    void OnResume() override { m_invokeSource = "auto"; }

private:
    LavaQuestService& m_quest = Get();
    std::string m_invokeSource;
};

// What a new player hears in the window, for the board behind it.
struct LavaQuestTutorialNotifier {
    Engine::Signal<int32_t> TutorialStepStarted;  // counted from 0
    Engine::Signal<> TutorialEnded;
};

}
