#include "Engine/Assets/BundleFile.h"

#include <gtest/gtest.h>

namespace Engine::Assets {

TEST(BundleFile, WrittenFilesCanBeReadBackAndTruncatedOnesAreRejected) {
    BundleFile bundle;
    bundle.texts = {{"level", "{\"levelId\":7}"}, {"empty", ""}};
    bundle.pictures.pages.emplace_back(4, 4);
    bundle.pictures.entries.push_back({Drawing::Sprite{.name = "🍎(L)", .source = {0, 0, 4, 4}}, 0});
    const auto file = bundle.Write();

    std::string problem;
    const auto read = BundleFile::Read(file, problem);
    ASSERT_TRUE(read) << problem;
    EXPECT_EQ(read->texts, bundle.texts);
    EXPECT_EQ(read->pictures.entries.at(0).sprite.name, "🍎(L)");

    for (std::size_t length = 0; length < file.size(); ++length) {
        problem.clear();
        EXPECT_FALSE(BundleFile::Read(std::span(file).first(length), problem)) << length;
        EXPECT_FALSE(problem.empty());
    }
}

}
