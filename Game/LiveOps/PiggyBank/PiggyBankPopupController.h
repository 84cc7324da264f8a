#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/FeaturePopupController.h"

namespace Game::LiveOps::PiggyBank {

// The pictures of the bank. Players who play in Turkish see the alternative ones, without a pig.
enum class Art : uint8_t { Main, Alternative };

struct PiggyBankPopupRequest {
    std::string placement;
    bool showProgress = false;  // false shows an empty bank
    bool showTutorial = false;
    Art art = Art::Main;
};

class PiggyBankPopupController : public FeaturePopupController {
public:
    explicit PiggyBankPopupController(Engine::Container& services);

    // Whether a bank has begun since the start of the game, and its popup has not opened yet. FirstShowReady is for the
    // first bank ever, NewShowReady for all later ones.
    bool FirstShowReady() const { return m_firstShowReady; }
    bool NewShowReady() const { return m_newShowReady; }
    void SetFirstShowReady(bool isReady) { m_firstShowReady = isReady; }
    void SetNewShowReady(bool isReady) { m_newShowReady = isReady; }

    // `startTimer` is called when the popup is fully visible.
    Task<> ShowPopupAsync(PiggyBankPopupRequest request, float timerSecondsLeft, std::function<void()> startTimer);
    // Ends when the info popup has closed.
    Task<> ShowInfoPopupAsync(std::string placement, Art art);
    // Closes the info popup first.
    void TryClosePopupWithCompletion() override;

private:
    // The open info popup.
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
