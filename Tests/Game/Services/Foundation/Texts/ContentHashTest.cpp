#include "Game/Services/Foundation/Texts/ContentHash.h"

#include <gtest/gtest.h>

namespace Game::Services::Texts {
namespace {

TEST(ContentHashTest, TheHashOfATextNeverChanges) {
    EXPECT_EQ(HashOf(""), "cbf29ce484222325");
    EXPECT_EQ(HashOf("a"), "af63dc4c8601ec8c");
}

}
}
