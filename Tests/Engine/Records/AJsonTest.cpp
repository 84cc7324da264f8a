#include "Engine/Records/AJson.h"

#include <gtest/gtest.h>

#include "Engine/Json/JsonReader.h"

namespace Engine {
namespace {

struct Card {
    std::optional<std::string> cardID;
    uint8_t order = 0;
    VALUE_RECORD(Card);
};
RECORD_MEMBERS(Card, "Tests.Card", cardID, order)

struct Part {
    int32_t coins = 5;
    std::vector<bool> flags = {true};
    RECORD(Part);
};
RECORD_MEMBERS(Part, "Tests.Part", coins, flags)

struct Save {
    Part main{.coins = 50};
    std::optional<Part> spare;
    Card top;
    std::optional<std::vector<Card>> cards;
    std::vector<Part> parts;
    std::string text = "new";
    float weight = 0.5f;
    int64_t ticks = -1;
    RECORD(Save);
};
RECORD_MEMBERS(Save, "Tests.Save", main, spare, top, cards, parts, text, weight, ticks)

constexpr const char* NewSave =
    R"({"main":{"coins":50,"flags":[true]},"spare":null,"top":{"cardID":null,"order":0},"cards":null,"parts":[],)"
    R"("text":"new","weight":0.5,"ticks":-1})";

TEST(AJsonTest, SavedRecordsAreReadBackUnchanged) {
    EXPECT_EQ(AJson::Serialize(Save()), NewSave);
    const std::string full =
        R"({"main":{"coins":-7,"flags":[]},"spare":{"coins":5,"flags":[false,true]},"top":{"cardID":"","order":255},)"
        R"("cards":[{"cardID":"a\"é","order":1}],"parts":[{"coins":1,"flags":[true]}],"text":"","weight":0.1,)"
        R"("ticks":9007199254740993})";
    EXPECT_EQ(AJson::Serialize(AJson::Deserialize<Save>(full)), full);
}

TEST(AJsonTest, SavesOfOlderAndNewerVersionsCanBeRead) {
    const struct {
        const char* json;
        const char* result;
    } cases[] = {
        {"{}", NewSave},
        {R"({"Text":"x","future":{"a":[1,{"b":null}]},"t\u0065xt":"x"} and what follows)", NewSave},
        {R"({"ticks":1,"text":"a","ticks":-1,"text":null,"parts":null})",
         R"({"main":{"coins":50,"flags":[true]},"spare":null,"top":{"cardID":null,"order":0},"cards":null,"parts":[],)"
         R"("text":"","weight":0.5,"ticks":-1})"},
        // If `main` has no `coins`, it gets the 5 coins of a new Part, not the 50 of a new Save.
        {R"({"main":{"flags":null},"spare":{},"cards":[],"parts":[null,{"coins":2},null]})",
         R"({"main":{"coins":5,"flags":[]},"spare":{"coins":5,"flags":[true]},"top":{"cardID":null,"order":0},"cards":[],)"
         R"("parts":[{"coins":2,"flags":[true]}],"text":"new","weight":0.5,"ticks":-1})"},
        {R"({"main":null})",
         R"({"main":{"coins":5,"flags":[true]},"spare":null,"top":{"cardID":null,"order":0},"cards":null,"parts":[],)"
         R"("text":"new","weight":0.5,"ticks":-1})"},
    };
    for (const auto& entry : cases) EXPECT_EQ(AJson::Serialize(AJson::Deserialize<Save>(entry.json)), entry.result);
}

TEST(AJsonTest, InvalidTextsAreRejectedWithAMessage) {
    const struct {
        const char* json;
        const char* message;
    } cases[] = {
        {"[]", "Expected StartObject for global::Tests.Save."},
        {"null", "Expected StartObject for global::Tests.Save."},
        {R"({"main":7})", "Expected StartObject for global::Tests.Part."},
        {R"({"top":null})", "Cannot assign null to value-type field top of global::Tests.Card."},
        {R"({"cards":[null]})", "Cannot read null into value-type element global::Tests.Card."},
        {R"({"cards":{}})", "Expected StartArray for cards."},
        {R"({"top":{"order":256}})", "number out of range"},
        {R"({"ticks":"1"})", "expected a number, found a string"},
        {R"({"ticks":null})", "expected a number, found null"},
        {R"({"ticks":1.0})", "expected a whole number"},
        {R"({"weight":1e39})", "number out of range"},
        {R"({"main":{"flags":[1]}})", "expected a boolean, found a number"},
        {R"({"ticks":1)", "unexpected end"},
        {"", "unexpected end"},
    };
    for (const auto& entry : cases) {
        try {
            AJson::Deserialize<Save>(entry.json);
            ADD_FAILURE() << entry.json;
        } catch (const JsonError& error) {
            EXPECT_NE(std::string(error.what()).find(entry.message), std::string::npos)
                << entry.json << ": " << error.what();
        }
    }
}

}
}
