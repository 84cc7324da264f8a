#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/FeaturePopupController.h"

namespace Game::LiveOps::PiggyBank {

// Whose art the bank has. Some players would rather not have a pig.
enum class Art : uint8_t { Main, Alternative };

struct PiggyBankPopupRequest {
    std::string placement;
    bool showProgress = false;  // the coins that are in the bank, not an empty one
    bool showTutorial = false;
    Art art = Art::Main;
};

// Opens the popup, and over it the one that explains the bank, by itself with the very first bank.
class PiggyBankPopupController : public FeaturePopupController {
public:
    explicit PiggyBankPopupController(Engine::Container& services);

    // A bank has come that the player has not seen: the first one ever, or another one.
    bool FirstShowReady() const { return m_firstShowReady; }
    bool NewShowReady() const { return m_newShowReady; }
    void SetFirstShowReady(bool isReady) { m_firstShowReady = isReady; }
    void SetNewShowReady(bool isReady) { m_newShowReady = isReady; }

    // `startTimer` is called when it has arrived.
    Task<> ShowPopupAsync(PiggyBankPopupRequest request, float timerSecondsLeft, std::function<void()> startTimer);
    // Ends when the player has read it.
    Task<> ShowInfoPopupAsync(std::string placement, Art art);
    // What explains the bank goes first.
    void TryClosePopupWithCompletion() override;

private:
    // What explains the bank, while it is open.
    struct Info {
        Engine::TaskSource<> read;
        Engine::TaskSource<> gone;
    };
    Task<> ShowInfo(std::string placement, Art art);
    Task<> CloseInfoFirst(Info info);

    bool m_firstShowReady = false;
    bool m_newShowReady = false;
    std::optional<Info> m_info;
    Engine::ServiceTasks m_work;
};

}
