#include <gtest/gtest.h>

#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/LiveOps/ICascadeEventService.h"
#include "Game/Services/Interface/Offers/IStarterOfferService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game::Session {
namespace {

using namespace Services::Windows;
using Services::LiveOps::CascadeEventFlowDecision;

std::string story;

struct Offer : Services::Offers::IStarterOfferService {
    bool wasShown = false;
    Engine::Task<bool> CanShowPopupAsync(bool) override { co_return !wasShown; }
    Engine::Task<> TryShowStarterOfferPopupAsync(std::string placement) override {
        wasShown = true;
        story += "offer on " + placement + ", ";
        co_return;
    }
};

struct Events : Services::LiveOps::ICascadeEventService, Board::ICascadeEventStatus {
    bool isAnnounced = false;
    Board::ActiveEventContext GetActiveEventContext() const override { return {}; }
    bool IsAvailableAndSynced() const override { return true; }
    void InitializeService(bool) override {}
    CascadeEventFlowDecision EvaluateFlowDecision(bool) override {
        return isAnnounced ? CascadeEventFlowDecision::None : CascadeEventFlowDecision::ShowPopup;
    }
    bool TryScheduleNextEvent(bool) override { return false; }
    Engine::Task<bool> TryScheduleNextEventOnCurrentEventEndWithRewards(Engine::TaskSource<>,
                                                                        std::function<void()>) override {
        co_return false;
    }
    Engine::Task<bool> ShowCurrentEventPopup(Engine::TaskSource<CascadePopupUserDecision> decision) override {
        isAnnounced = true;
        story += "event";
        decision.SetValue(CascadePopupUserDecision::PlayLevel);
        co_return true;
    }
};

TEST(FeaturePopupsTest, AnEventPopupOpensAfterTheOfferAndItsPlayButtonStartsALevel) {
    story.clear();
    Phone phone([](Engine::Container& container) {
        Register<Offer, Services::Offers::IStarterOfferService>(container);
        Register<Events, Services::LiveOps::ICascadeEventService, Board::ICascadeEventStatus>(container);
    });
    phone.opensPopups = true;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 12;
    phone.SkipTutorials();
    phone.LeaveLevel();
    phone.WaitUntil([] { return !story.empty(); });
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(story, "offer on main, event");
}

}
}
