#pragma once

#include "Game/LiveOps/LavaQuest/LavaQuestService.h"
#include "Game/Session/MiniGames.h"

namespace Game::LiveOps::LavaQuest {

// Opens the quest's board from the main screen. The board also opens by itself when the player leaves a level, if the
// run has changed or if there is a prize to claim.
class LavaQuestLauncher : public Session::IMiniGameLauncher, public Session::IMiniGameResumeSource, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // `source` names the button or popup that opens the quest, for analytics.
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

// Connects the tutorial, which runs in the quest's window, with the board behind the window.
struct LavaQuestTutorialNotifier {
    Engine::Signal<int32_t> TutorialStepStarted;  // counted from 0
    Engine::Signal<> TutorialEnded;
};

}
