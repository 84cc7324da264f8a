#include "Engine/Frame/Jobs.h"

#include <gtest/gtest.h>

#include <numeric>

namespace Engine {
namespace {

TEST(JobsTest, ForAllProcessesEachItemOnce) {
    Jobs jobs;
    for (const size_t count : {0u, 1u, 32u, 33u, 1000u}) {
        for (int again = 0; again < 50; ++again) {
            std::vector<int> done(count);
            jobs.ForAll(count, 32, [&](size_t begin, size_t end) {
                EXPECT_LE(end - begin, 32u);
                for (size_t i = begin; i < end; ++i) ++done[i];
            });
            EXPECT_EQ(done, std::vector<int>(count, 1));
        }
    }
}

TEST(JobsTest, GetWaitsForTheJobAndRethrowsItsException) {
    int done = 0;
    {
        Jobs jobs;
        jobs.Begin([&] { ++done; }).get();
        EXPECT_EQ(done, 1);
        EXPECT_THROW(jobs.Begin([] { throw std::runtime_error("no"); }).get(), std::runtime_error);
        std::ignore = jobs.Begin([&] { ++done; });
    }
    EXPECT_EQ(done, 2) << "the destructor must wait for all jobs";
}

}
}
