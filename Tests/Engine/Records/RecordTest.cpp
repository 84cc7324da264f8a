#include "Engine/Records/Record.h"

#include <gtest/gtest.h>

#include "Engine/Records/AJson.h"
#include "Engine/Records/OtherMembers.h"
#include "Engine/Records/ReadableJson.h"
#include "Engine/Records/RecordJson.h"
#include "Engine/Records/RecordValue.h"

namespace Engine {
namespace {

enum class Colour : uint8_t { None, Red, Blue };
ENUM_NAMES(Colour, None, Red, Blue)

struct Gift {
    std::string name = "coin";
    int32_t amount = 1;
    int32_t doubled = 0;
    void AfterLoad() { doubled = amount * 2; }
    RECORD(Gift);
};
RECORD_MEMBERS_BUT((doubled), Gift, "Tests.Gift", name, amount)

struct Box {
    int64_t id = -1;
    RECORD(Box);
};
RECORD_MEMBERS(Box, "Tests.Box", id)

struct FullBox : Box {
    Colour colour = Colour::Red;
    bool open = false;
    float weight = 0.1f;
    double price = 0.1;
    uint8_t small = 255;
    std::vector<Gift> gifts;
    std::vector<bool> flags;
    std::optional<Gift> best;
    std::unique_ptr<Gift> hidden;
    std::vector<std::optional<Gift>> places;
    Gift main;
    RECORD(FullBox);
};
RECORD_MEMBERS_OF(FullBox, Box, "Tests.FullBox", colour, open, weight, price, small, gifts, flags, best, hidden, places,
                  main)

struct Stone {
    int32_t weight = 0;
};
OUTSIDE_RECORD(Stone);
OUTSIDE_RECORD_MEMBERS(Stone, "Tests.Stone", weight)

struct Wall {
    std::vector<Stone> stones;
    RECORD(Wall);
};
RECORD_MEMBERS(Wall, "Tests.Wall", stones)

struct Store {
    std::vector<FullBox> boxes;
    std::optional<std::vector<double>> prices;
    RECORD(Store);
};
RECORD_MEMBERS(Store, "Tests.Store", boxes, prices)

constexpr const char* Everything =
    R"({"id":9007199254740993,"colour":2,"open":true,"weight":0.1,"price":0.1,"small":7,)"
    R"("gifts":[{"name":"a\"b","amount":3}],"flags":[true,false],"best":{"name":"coin","amount":4},"hidden":null,)"
    R"("places":[null,{"name":"","amount":-1}],"main":{"name":"é","amount":0}})";

TEST(RecordTest, EveryMemberIsReadAndWritten) {
    const auto box = FromJson<FullBox>(Everything);
    ASSERT_TRUE(box);
    EXPECT_EQ(ToJson(*box), Everything);
    EXPECT_EQ(box->gifts[0].doubled, 6);
}

TEST(RecordTest, AStructCanBeDescribedFromOutside) {
    const auto wall = FromJson<Wall>(R"({"stones":[{"weight":3}]})");
    ASSERT_TRUE(wall && wall->stones.size() == 1);
    EXPECT_EQ(wall->stones[0].weight, 3);
    EXPECT_EQ(ToJson(wall->stones[0]), R"({"weight":3})");
}

TEST(RecordTest, OverwritingKeepsTheValuesOfMissingAndInvalidMembers) {
    FullBox box;
    box.gifts.resize(3);
    box.main.amount = 5;
    EXPECT_FALSE(OverwriteFromJson(
        box,
        R"({"main":{"name":"x"},"unknown":[{"a":[1]}],"gifts":[{}],"small":300,"open":"yes","weight":1e99,"price":1e999,)"
        R"("best":true})"));
    EXPECT_EQ(box.main.name, "x");
    EXPECT_EQ(box.main.amount, 5);
    EXPECT_EQ(box.gifts.size(), 1u);
    EXPECT_EQ(box.small, 255);
    EXPECT_EQ(box.weight, 0.1f);
    EXPECT_EQ(box.price, 0.1);
    EXPECT_FALSE(box.open);
    EXPECT_FALSE(box.best);
}

TEST(RecordTest, AWholeNumberMayBeWrittenWithADecimalPoint) {
    FullBox box;
    for (const auto& [text, small] : {std::pair{"7.0", 7}, {"255.0", 255}, {"2e1", 20}, {"256.0", 20}}) {
        OverwriteFromJson(box, std::string(R"({"small":)") + text + "}");
        EXPECT_EQ(box.small, small) << text;
    }
    OverwriteFromJson(box, R"({"id":9223372036854775808.0})");
    EXPECT_EQ(box.id, -1);
}

TEST(RecordTest, ABrokenTextLeavesTheRecordUntouched) {
    for (const char* text : {"", "[]", "null", R"({"id":5)", R"({"id":5,})", R"({"id":5} x)", R"({"id":05})",
                             "{\"main\":{\"name\":\"\xff\"}}"}) {
        FullBox box;
        EXPECT_TRUE(OverwriteFromJson(box, text)) << text;
        EXPECT_EQ(box.id, -1) << text;
    }
    // At most 64 objects and lists may be nested.
    EXPECT_TRUE(FromJson<Box>(std::string(R"({"a":)") + std::string(63, '[') + std::string(63, ']') + "}"));
    EXPECT_FALSE(FromJson<Box>(std::string(R"({"a":)") + std::string(64, '[') + std::string(64, ']') + "}"));
}

TEST(RecordTest, ATextThatWasCutWithinACharacterIsStillRead) {
    const std::pair<const char*, const char*> cases[] = {{R"(\u00e9\ud83d\ude00)", "é😀"},
                                                         {R"(a\ud83d)", "a\uFFFD"},
                                                         {R"(\ud83d\ud83d\ude00)", "\uFFFD😀"},
                                                         {R"(\ude00b)", "\uFFFDb"}};
    for (const auto& [written, read] : cases) {
        const auto gift = FromJson<Gift>(R"({"name":")" + std::string(written) + R"(","amount":3})");
        ASSERT_TRUE(gift) << written;
        EXPECT_EQ(gift->name, read) << written;
    }
}

TEST(RecordTest, FindMistakesAcceptsReadableJsonAndListsUnreadableMembers) {
    const std::string written = ToReadableJson(FullBox::Describe(), std::make_unique<FullBox>().get());
    EXPECT_NE(written.find(R"("colour":"Red")"), std::string::npos) << written;
    EXPECT_EQ(FindMistakes(FullBox::Describe(), written), std::vector<std::string>());
    EXPECT_EQ(FindMistakes(Store::Describe(), R"({"boxes":[{},{"weight":"heavy","colour":"Green","size":1}],"prices":2})"),
              (std::vector<std::string>{R"(boxes[1].weight cannot be "heavy")", R"(boxes[1].colour cannot be "Green")",
                                        "boxes[1].size is unknown", "prices cannot be 2"}));
}

struct ExtendableSave {
    int32_t level = 1;
    OtherMembers others;
    RECORD(ExtendableSave);
};
RECORD_MEMBERS_BUT((others), ExtendableSave, "Tests.ExtendableSave", level)

TEST(RecordTest, FeaturesCanAddMembersToARecord) {
    constexpr const char* Written = R"({"level":3,"newer":{"a":[1]},"gift":{"name":"key","amount":2}})";
    ExtendableSave save;
    Gift& gift = save.others.Get<Gift>("gift");
    EXPECT_EQ(ToJson(save), R"({"level":1,"gift":{"name":"coin","amount":1}})");

    // The reference to the member stays valid and refers to the loaded values.
    save = AJson::Deserialize<ExtendableSave>(Written);
    EXPECT_EQ(gift.name, "key");
    EXPECT_EQ(gift.doubled, 4);
    EXPECT_EQ(ToJson(save), Written);
    EXPECT_FALSE(OverwriteFromJson(save, R"({"gift":{"amount":5}})"));
    EXPECT_EQ(gift.name, "key");
    EXPECT_EQ(gift.amount, 5);

    const ExtendableSave copy = save;
    gift.amount = 6;
    EXPECT_EQ(ToJson(copy), R"({"level":3,"newer":{"a":[1]},"gift":{"name":"key","amount":5}})");
    save = ExtendableSave();
    EXPECT_EQ(gift.name, "coin");

    EXPECT_EQ(FindMistakes(save, R"({"gift":{"amount":"many"},"gifts":{}})"),
              (std::vector<std::string>{R"(gift.amount cannot be "many")", "gifts is unknown"}));
    EXPECT_EQ(FindMistakes(save, R"({"gift":5})"), std::vector<std::string>{"gift cannot be 5"});
}

TEST(RecordTest, NonFiniteNumbersAreReplacedAtAnyDepth) {
    Store store;
    store.boxes.resize(2);
    store.boxes[1].weight = std::numeric_limits<float>::quiet_NaN();
    store.prices = {1.5, std::numeric_limits<double>::infinity()};
    EXPECT_EQ(ReplaceNonFinite(Store::Describe(), &store), (std::vector<std::string>{"boxes.weight", "prices"}));
    EXPECT_EQ(store.boxes[1].weight, 0);
    EXPECT_EQ(store.prices, (std::vector{1.5, 0.0}));
}

TEST(RecordTest, MembersCanBeSetByTheirNames) {
    FullBox box;
    const auto set = [&](std::string_view name, std::string_view text) {
        const auto member = FullBox::Describe().Find(name);
        return member.type && SetFromText(*member.type, text, member.In(&box));
    };
    EXPECT_TRUE(set("colour", "Blue") && set("weight", "2.5") && set("id", "12"));
    EXPECT_EQ(box.colour, Colour::Blue);
    EXPECT_EQ(box.weight, 2.5f);
    EXPECT_EQ(box.id, 12);
    EXPECT_FALSE(set("colour", "Green"));
    EXPECT_FALSE(set("small", "256"));
    EXPECT_FALSE(set("nothing", "1"));
}

}
}
