#include "Game/Services/Foundation/Deletion/UserDeletionService.h"

#include <gtest/gtest.h>

#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game::Services::Deletion {
namespace {

struct Feature : IDeletionDataListener {
    bool isBroken = false;
    bool isForgotten = false;
    Engine::Task<> DeleteDataAsync() override {
        if (isBroken) throw std::runtime_error("broken");
        isForgotten = true;
        co_return;
    }
};
struct OtherFeature : Feature {};

TEST(UserDeletionServiceTest, TheGameQuitsOnlyIfAllDataWasDeleted) {
    for (const bool isBroken : {false, true}) {
        Phone phone([](Engine::Container& container) {
            Register<Feature, IDeletionDataListener>(container);
            Register<OtherFeature, IDeletionDataListener>(container);
        });
        phone.Start();
        phone.WaitFor(Windows::WindowsNames::GameplayWindow);
        phone.Get<Feature>().isBroken = isBroken;
        const auto deletion = phone.Get<UserDeletionService>().Delete();
        phone.WaitUntil([&] { return deletion.IsDone(); });
        EXPECT_TRUE(phone.Get<OtherFeature>().isForgotten);
        EXPECT_EQ(deletion.Status() == Engine::TaskStatus::Failed, isBroken);
        EXPECT_EQ(phone.Application().HasQuit(), !isBroken);
    }
}

}
}
