#include <gtest/gtest.h>

#include "Engine/Text/Texts.h"

namespace Engine {
namespace {

TEST(TextsTest, FillInReplacesPlaceholders) {
    const struct {
        const char* text;
        const char* filled;
    } cases[] = {
        {"{0} of {1}", "1 of 12"},
        {"{1} {1|card|cards}, {0} {0|move|moves}", "12 cards, 1 move"},
        {"{0:D2}:{1:D2}", "01:12"},
        {"{2} {x} {} {0:X} {0|one} %s {", "{2} {x} {} {0:X} {0|one} %s {"},
    };
    for (const auto& [text, filled] : cases) EXPECT_EQ(FillIn(text, {"1", "12"}), filled);
}

}
}
