#include <gtest/gtest.h>

#include "Game/Services/Player/CloudSave/CloudSaveDecisions.h"

namespace Game::Services::CloudSave {
namespace {

using enum CloudSaveFlow;

TEST(CloudSaveDecisionsTest, TwoSavesAreComparedByTheirIdsAndTimestamps) {
    const auto local = [](const char* upload, int64_t time) { return CloudSavePoint::Readable("ours", upload, time); };
    const auto cloud = [](const char* save, const char* upload, int64_t time) {
        return CloudSavePoint::Readable(save, upload, time);
    };
    const struct {
        CloudSavePoint local, cloud;
        CloudSaveFlow flow;
    } cases[] = {
        {local("a", 100), CloudSavePoint::Missing(), CloudIsEmpty},
        {local("a", 100), CloudSavePoint::Unreadable(), CloudIsUnreadable},
        {local("a", 100), cloud("ours", "a", 0), CloudIsEmpty},
        {local("a", 100), cloud("other", "b", 100), CloudMatchesDevice},
        {local("a", 100), cloud("ours", "a", 90), CloudIsOlderThanDevice},
        {local("a", 100), cloud("other", "a", 200), CloudHasAnotherDeviceSave},
        {local("", 0), cloud("", "", 100), CloudHasAnotherDeviceSave},
        {local("a", 100), cloud("ours", "a", 200), CloudHasOurNewerSave},
        {local("a", 0), cloud("ours", "a", 200), CloudHasOurNewerSave},
        {local("a", 100), cloud("ours", "b", 200), CloudNeedsSilentRestore},
        {local("", 0), cloud("ours", "b", 200), CloudHasOurOlderSave},
        {local("a", 0), cloud("ours", "b", 200), CloudMissedOurFirstPush},
    };
    for (const auto& [here, there, flow] : cases) {
        EXPECT_EQ(Resolve(here, there), flow) << Engine::NameOf(flow) << " " << there.saveId << " " << there.timestamp;
    }
}

TEST(CloudSaveDecisionsTest, TheAccountOfThisDeviceIsFoundByComparingSaves) {
    const auto save = [](const char* saveId, const char* upload, int64_t time) {
        return AccountSaveInfo{CloudMergeState{.saveId = saveId, .uploadId = upload}, time};
    };
    const struct {
        AccountSaveInfo first, second;
        int64_t syncPoint;
        int32_t local;  // the account of this device: 0 for `first`, 1 for `second`, -1 if it cannot be found
    } cases[] = {
        {{}, {}, 0, -1},
        {save("ours", "x", 5), {}, 0, 0},
        {save("other", "x", 5), {}, 0, 1},
        {{}, save("ours", "x", 5), 0, 1},
        {save("other", "x", 5), save("third", "x", 6), 0, -1},
        {save("other", "x", 5), save("ours", "y", 6), 0, 1},
        {save("ours", "x", 5), save("ours", "a", 6), 0, 1},
        {save("ours", "x", 100), save("ours", "y", 200), 0, 0},
        {save("ours", "x", 100), save("ours", "y", 200), 200, 1},
        {save("ours", "x", 100), save("ours", "y", 100), 0, -1},
    };
    for (const auto& [first, second, syncPoint, local] : cases) {
        const auto here = CloudSavePoint::Readable("ours", "a", syncPoint);
        if (local < 0) {
            EXPECT_THROW(FindLocalSide(first, second, here), CloudSaveUnexpectedStateException);
        } else {
            EXPECT_EQ(FindLocalSide(first, second, here), local);
        }
    }
}

}
}
