#include <gtest/gtest.h>

#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/Services/Widgets/FeatureContracts.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using namespace Services::Windows;

TEST(DiggingVisitTest, TheButtonAtHomeLeadsToTheBeachAndBack) {
    Phone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.SkipTutorials();
    phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 20;
    phone.Get<Services::Saves::UserDataService>().SavePlayerData();
    phone.Close();
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    auto& digging = phone.Get<LiveOps::Digging::DiggingService>();
    if (!digging.IsRunning()) digging.StartNow();
    digging.MarkTutorialShown();
    digging.OnMainScreenEntered();
    phone.WaitUntil([&] { return digging.IsWidgetAvailable(); });
    for (auto* action : phone.Services().All<Services::Widgets::IFeatureWidgetTapAction>()) {
        if (action->FeatureId() == digging.Id()) phone.Keep(action->HandleTapAsync());
    }
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::DiggingScreen); });
    phone.Wait(3);
    phone.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

}
}
