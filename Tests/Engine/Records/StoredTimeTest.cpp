#include "Engine/Records/StoredTime.h"

#include <gtest/gtest.h>

#include <ctime>

#include "Engine/Records/AJson.h"
#include "Engine/Records/RecordBinary.h"

namespace Engine {
namespace {

using namespace std::chrono;
using namespace std::chrono_literals;

// Each test begins in the time zone of New York, where clocks are set back on 1 November 2026 at 06:00 UTC.
struct StoredTimeTest : testing::Test {
    std::string zone = std::getenv("TZ") ? std::getenv("TZ") : "";
    StoredTimeTest() { Move("EST5EDT,M3.2.0,M11.1.0"); }
    ~StoredTimeTest() override { Move(zone); }
    static void Move(const std::string& newZone) { newZone.empty() ? unsetenv("TZ") : setenv("TZ", newZone.c_str(), 1); }
};

struct Visit {
    StoredTime last;
    RECORD(Visit);
};
RECORD_MEMBERS(Visit, "Tests.Visit", last)

TEST_F(StoredTimeTest, ATimeIsStoredAsOneNumber) {
    const UtcTime noon = sys_days(January / 1 / 2025) + 12h;
    const LocalTime wall = local_days(January / 1 / 2025) + 7h;
    const int64_t ticks = 638'712'864'000'000'000 + Ticks(12h).count();
    EXPECT_EQ(AJson::Serialize(Visit{}), R"({"last":0})");
    EXPECT_EQ(StoredTime::Unspecified(local_days(January / 1 / 2025)).Stored(), 638'712'864'000'000'000);
    EXPECT_EQ(StoredTime(noon).Stored(), ticks + (int64_t{1} << 62));
    EXPECT_EQ(StoredTime(wall).Stored(), ticks + std::numeric_limits<int64_t>::min());
    EXPECT_EQ(StoredTime(wall).Utc(), noon);

    const auto read = AJson::Deserialize<Visit>(AJson::Serialize(Visit{wall})).last;
    EXPECT_EQ(read.Local(), wall);
    Move("UTC0");  // The player has travelled: the instant is the same, the clock shows another hour.
    EXPECT_EQ(read.Utc(), noon);
    EXPECT_EQ(read.Local(), wall + 5h);
}

TEST_F(StoredTimeTest, BinaryFilesStoreTheClockReadingOfLocalTimes) {
    const LocalTime wall = local_days(July / 1 / 2025) + 7h;
    const auto reading = static_cast<uint64_t>(StoredTime::Unspecified(wall).Stored());
    const std::pair<uint64_t, StoredTime> cases[] = {
        {reading, StoredTime::Unspecified(wall)},
        {reading | 1ull << 62, UtcTime(wall.time_since_epoch())},
        {reading | 2ull << 62, wall},
    };
    for (const auto& [compact, time] : cases) {
        const std::string bytes = '\1' + std::string(reinterpret_cast<const char*>(&compact), 8);
        EXPECT_EQ(ToBinary(Visit{time}), bytes);
        EXPECT_EQ(FromBinary<Visit>(bytes)->last, time);
    }
    EXPECT_EQ(StoredTime::FromCompact(reading | 3ull << 62), StoredTime(wall));
}

TEST_F(StoredTimeTest, TheValueForNeverIsRecognisedInEveryTimeZone) {
    for (const char* place : {"EST5", "JST-9"}) {
        Move(place);
        const LocalTime never = StoredTime().Local();
        EXPECT_TRUE(StoredTime().IsNever() && StoredTime(never).IsNever()) << place;
        EXPECT_EQ(StoredTime(never).Local(), never) << place;
    }
    EXPECT_TRUE(StoredTime((int64_t{1} << 62) - 1).IsNever());
    EXPECT_FALSE(StoredTime(int64_t{1}).IsNever());
}

TEST_F(StoredTimeTest, RepeatedAndSkippedHoursCanBeConverted) {
    const LocalTime twice = local_days(November / 1 / 2026) + 1h + 30min;
    EXPECT_EQ(ToUtc(twice), sys_days(November / 1 / 2026) + 6h + 30min);
    EXPECT_EQ(ToLocal(ToUtc(twice)), twice);
    const LocalTime skipped = local_days(March / 8 / 2026) + 2h + 30min;
    EXPECT_EQ(ToUtc(skipped), sys_days(March / 8 / 2026) + 7h + 30min);
}

}
}
