#include "Engine/Json/JsonComments.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

TEST(JsonCommentsTest, CommentsBecomeSpacesAndNothingElseChanges) {
    const std::pair<const char*, const char*> cases[] = {
        {"// a \"word\"\n{\"a\": 1, // one\n}", "           \n{\"a\": 1,       \n}"},
        {R"({"url": "http://x", "b": "\"//"} // end)", R"({"url": "http://x", "b": "\"//"}       )"},
        {"1 / 2 /", "1 / 2 /"},
        {"\"open \\", "\"open \\"},
    };
    for (const auto& [text, json] : cases) EXPECT_EQ(WithoutComments(text), json);
}

}
}
