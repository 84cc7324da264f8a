#include "Engine/Records/Migrate.h"

#include <gtest/gtest.h>

#include "Engine/Records/AJson.h"

namespace Engine {
namespace {

namespace Old {

struct Gift {
    int32_t coins = 0;
    RECORD(Gift);
};
RECORD_MEMBERS(Gift, "Tests.Old.Gift", coins)

struct Part {
    int32_t count = 0;
    RECORD(Part);
};
RECORD_MEMBERS(Part, "Tests.Old.Part", count)

struct Save {
    int32_t schemaVersion = 0;
    std::optional<Part> first;
    std::optional<Part> second;
    std::optional<std::string> name;
    std::optional<std::vector<std::optional<Part>>> parts;
    std::optional<std::vector<Part>> none;
    int32_t kind = 0;
    Gift gift;
    RECORD(Save);
};
RECORD_MEMBERS(Save, "Tests.Old.Save", schemaVersion, first, second, name, parts, none, kind, gift)

}

namespace New {

enum class Kind : uint8_t { None, Rare };

struct Gift {
    using Former = Old::Gift;
    void MigrateFrom(const Former& former) { reward = std::to_string(former.coins) + " coins"; }
    std::string reward;
    RECORD(Gift);
};
RECORD_MEMBERS(Gift, "Tests.New.Gift", reward)

struct Part {
    int32_t count = 5;
    int32_t added = 7;
    RECORD(Part);
};
RECORD_MEMBERS(Part, "Tests.New.Part", count, added)

struct Save {
    Part first;
    Part second;
    std::string name = "new";
    std::vector<Part> parts;
    std::vector<Part> none{Part{1, 1}};
    Kind kind = Kind::None;
    std::optional<Gift> gift;
    RECORD(Save);
};
RECORD_MEMBERS(Save, "Tests.New.Save", first, second, name, parts, none, kind, gift)

}

TEST(MigrateTest, OldValuesAreCopiedAndNewMembersKeepTheirDefaults) {
    const Old::Save old{
        .schemaVersion = 1, .first = Old::Part{2}, .parts = {{Old::Part{3}, std::nullopt}}, .kind = 1, .gift = {50}};
    EXPECT_EQ(ToJson(Migrate<New::Save>(old)),
              R"({"first":{"count":2,"added":7},"second":{"count":5,"added":7},"name":"new",)"
              R"("parts":[{"count":3,"added":7},{"count":5,"added":7}],"none":[{"count":1,"added":1}],"kind":1,)"
              R"("gift":{"reward":"50 coins"}})");
}

}
}
