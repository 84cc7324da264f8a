#include "Engine/Compression/Zip.h"

#include <gtest/gtest.h>

#include <cstring>

#include "Engine/Compression/Gzip.h"

namespace Engine::Compression {
namespace {

template <class Number>
size_t Read(const std::string& archive, size_t at) {
    Number number = 0;
    std::memcpy(&number, archive.data() + at, sizeof number);
    return number;
}

// Returns the name and content of each file that is listed in the directory at the end of an archive. The data is
// unpacked as a gzip file with the checksum and size from the directory, so that Gunzip checks both.
std::vector<std::pair<std::string, std::string>> Unzip(const std::string& archive) {
    std::vector<std::pair<std::string, std::string>> files;
    const size_t end = archive.size() - 22;
    EXPECT_EQ(archive.substr(end, 4), "PK\5\6");
    size_t at = Read<uint32_t>(archive, end + 16);
    EXPECT_EQ(at + Read<uint32_t>(archive, end + 12), end);
    for (size_t i = 0; i < Read<uint16_t>(archive, end + 10); ++i) {
        EXPECT_EQ(archive.substr(at, 4), "PK\1\2");
        const size_t compressed = Read<uint32_t>(archive, at + 20);
        const size_t nameSize = Read<uint16_t>(archive, at + 28);
        const size_t file = Read<uint32_t>(archive, at + 42);
        EXPECT_EQ(archive.substr(file, 4), "PK\3\4");
        EXPECT_EQ(archive.substr(file + 4, 26), archive.substr(at + 6, 26));
        const std::string gzip = std::string("\x1f\x8b\x08\0\0\0\0\0\0\xff", 10) +
                                 archive.substr(file + 30 + nameSize, compressed) + archive.substr(at + 16, 4) +
                                 archive.substr(at + 24, 4);
        files.emplace_back(archive.substr(at + 46, nameSize), Gunzip(gzip, 1 << 20).value_or("damaged"));
        at += 46 + nameSize;
    }
    return files;
}

TEST(ZipTest, TheArchiveContainsEachFileUnderItsName) {
    const std::string text(100'000, 'x');
    const std::string archive = Zip(std::vector<ZipEntry>{{"Current.log", text}, {"leer ü.txt", ""}, {"b.json", "{}"}});
    EXPECT_LT(archive.size(), 1000U);
    EXPECT_EQ(Unzip(archive), (std::vector<std::pair<std::string, std::string>>{
                                  {"Current.log", text}, {"leer ü.txt", ""}, {"b.json", "{}"}}));
    EXPECT_TRUE(Unzip(Zip({})).empty());
}

}
}
