#include "Engine/Records/RecordBinary.h"

#include <gtest/gtest.h>

#include "Engine/Records/AJson.h"

namespace Engine {
namespace {

std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (size_t i = 0; i + 1 < hex.size(); i += 3)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

struct Level {
    int32_t levelNum = 1;
    int32_t levelTryAmount = -1;
    bool isOpen = true;
    RECORD(Level);
};
RECORD_MEMBERS(Level, "Tests.Level", levelNum, levelTryAmount, isOpen)

// ReadBinary reads a Rating in a format of its own, as some old saves need: the number of members takes four bytes
// instead of one, and missing members get their default values instead of zero. ToBinary writes the usual format.
struct Rating {
    bool pending = false;
    bool canShow = true;
    void ReadBinary(BinaryReader& reader) {
        reader.ReadMembers(Describe(), this, reader.ReadCount().value_or(0), MissingMembers::Default);
    }
    RECORD(Rating);
};
RECORD_MEMBERS(Rating, "Tests.Rating", pending, canShow)

struct OldSave {
    std::optional<std::string> name;
    std::optional<Level> level;
    std::vector<std::optional<Level>> levels;
    std::optional<std::vector<uint8_t>> nonce;
    std::vector<bool> flags;
    double price = 0;
    Rating rating;
    RECORD(OldSave);
};
RECORD_MEMBERS(OldSave, "Tests.OldSave", name, level, levels, nonce, flags, price, rating)

TEST(RecordBinaryTest, ARecordIsWrittenAsItsMembersInOrder) {
    const std::string bytes = Bytes("03 07 00 00 00 FF FF FF FF 01");
    EXPECT_EQ(ToBinary(Level{7, -1, true}), bytes);
    EXPECT_EQ(AJson::Serialize(*FromBinary<Level>(bytes + "more")), R"({"levelNum":7,"levelTryAmount":-1,"isOpen":true})");
    EXPECT_FALSE(FromBinary<Level>(Bytes("FF")));
    // Members that an older version did not write are 0 instead of their default value.
    EXPECT_EQ(AJson::Serialize(*FromBinary<Level>(Bytes("01 07 00 00 00"))),
              R"({"levelNum":7,"levelTryAmount":0,"isOpen":false})");
}

TEST(RecordBinaryTest, EveryKindOfValueCanBeWrittenAndRead) {
    OldSave old{.name = "abc", .levels = {std::nullopt, Level{}}, .nonce = {{1, 2}}, .flags = {true, false}, .price = 0.5};
    std::string bytes = Bytes(
        "07 FC FF FF FF 03 00 00 00 61 62 63 FF 02 00 00 00 FF 03 01 00 00 00 FF FF FF FF 01 "
        "02 00 00 00 01 02 02 00 00 00 01 00 00 00 00 00 00 00 E0 3F ");
    EXPECT_EQ(ToBinary(old), bytes + Bytes("02 00 01"));
    bytes += Bytes("01 00 00 00 00");  // a Rating with one member, in the format that its ReadBinary expects
    EXPECT_EQ(AJson::Serialize(*FromBinary<OldSave>(bytes)), AJson::Serialize(old));
}

TEST(RecordBinaryTest, TextsInUtf8AndUtf16CanBeRead) {
    const struct {
        const char* bytes;
        std::optional<std::string> text;
    } cases[] = {
        {"FF FF FF FF", std::nullopt},
        {"00 00 00 00", ""},
        {"03 00 00 00 61 00 E9 00 63 00", "aéc"},
        {"02 00 00 00 3D D8 00 DE", "😀"},
        {"01 00 00 00 3D D8", "\uFFFD"},
        {"FB FF FF FF 02 00 00 00 F0 9F 98 80", "😀"},
    };
    for (const auto& entry : cases) EXPECT_EQ(BinaryReader(Bytes(entry.bytes)).ReadText(), entry.text) << entry.bytes;
    EXPECT_EQ(ToBinary(OldSave{.name = "😀"}).substr(1, 12), Bytes(cases[5].bytes));
}

TEST(RecordBinaryTest, DamagedBytesAreRejectedWithoutReadingBeyondTheirEnd) {
    const std::string whole =
        ToBinary(OldSave{.name = "abc", .level = Level{}, .levels = {Level{}}, .nonce = {{1, 2}}, .flags = {true}});
    for (size_t length = 0; length + 2 < whole.size(); ++length) {
        EXPECT_THROW(FromBinary<OldSave>(std::string(whole.substr(0, length))), BinaryError) << length;
    }
    for (const char* bytes : {"08 00", "03 FF FF FF FF FF FF FF FF 7F", "01 80 FF FF FF 00 00 00 00 61", "01 FF FF FF 7F 61",
                              "01 00 00 00 80 00 00 00 00", "03 FF FF FF FF FF FE FF FF FF"}) {
        EXPECT_THROW(FromBinary<OldSave>(Bytes(bytes)), BinaryError) << bytes;
    }
}

}
}
