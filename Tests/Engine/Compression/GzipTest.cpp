#include "Engine/Compression/Gzip.h"

#include <gtest/gtest.h>

namespace Engine::Compression {
namespace {

TEST(GzipTest, GunzipRestoresTheDataAndRejectsDamagedOrTooLargeData) {
    const std::string text(100'000, 'x');
    for (const std::string& data : {std::string(), std::string("short"), text}) {
        EXPECT_EQ(Gunzip(Gzip(data), data.size()), data);
    }
    const std::string compressed = Gzip(text);
    EXPECT_LT(compressed.size(), 1000u);
    EXPECT_FALSE(Gunzip(compressed, text.size() - 1));
    EXPECT_FALSE(Gunzip(std::string_view(compressed).substr(0, compressed.size() - 1), text.size()));
    EXPECT_FALSE(Gunzip("no gzip", 100));
    EXPECT_FALSE(Gunzip("", 100));
    std::string changed = Gzip("a text of many letters");
    changed[changed.size() / 2] ^= 1;
    EXPECT_FALSE(Gunzip(changed, text.size()));
}

}
}
