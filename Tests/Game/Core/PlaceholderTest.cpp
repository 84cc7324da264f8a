/*
 * Holds one test that passes whenever the test program runs.
 */
#include <gtest/gtest.h>
TEST(Placeholder, Runs) { EXPECT_TRUE(true); }
