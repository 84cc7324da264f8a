#include <gtest/gtest.h>

#include "Engine/Interface/Label.h"
#include "Engine/Records/AJson.h"
#include "Game/Testers/JsonBenchmark/BenchModels.h"
#include "Game/Testers/JsonBenchmark/Serializers.h"
#include "Tests/Game/Gallery/SceneDriver.h"

namespace Game::Testers::JsonBenchmark {
namespace {

TEST(JsonBenchmarkTest, EverySerializerReadsItsOwnOutput) {
    const BenchSaveData save = BenchModels::MakeSaveData();
    const std::string expected = Engine::AJson::Serialize(save);
    EXPECT_EQ(expected.size(), 30418u);
    EXPECT_EQ(Engine::AJson::Serialize(BenchModels::MakeFlat()).size(), 75u);
    for (const Serializer& serializer : Serializers) {
        BenchSaveData read;
        serializer.deserialize(BenchSaveData::Describe(), &read, serializer.serialize(BenchSaveData::Describe(), &save));
        EXPECT_EQ(Engine::AJson::Serialize(read), expected) << serializer.label;
    }
}

TEST(JsonBenchmarkTest, NullMembersStayNullAndErrorsNameTheirMember) {
    BenchSaveData save;
    save.achievements.emplace().push_back(std::nullopt);
    save.completedLevels.emplace();
    save.shop.emplace().ownedSkus = {{"a", std::nullopt}};
    const std::string json = Engine::AJson::Serialize(save);
    EXPECT_NE(json.find(R"("userId":null,"progress":null)"), std::string::npos) << json;
    EXPECT_NE(json.find(R"("achievements":[null],"completedLevels":[])"), std::string::npos) << json;
    EXPECT_EQ(Engine::AJson::Serialize(Engine::AJson::Deserialize<BenchSaveData>(json)), json);

    const std::pair<const char*, const char*> faults[] = {
        {"[]", "Expected StartObject for global::Velmora.Module.Service.Json.Sample.BenchSaveData."},
        {R"({"weekendRace":{"pendingRewards":{}}})", "Expected StartArray for pendingRewards."}};
    for (const auto& [text, message] : faults) {
        try {
            Engine::AJson::Deserialize<BenchSaveData>(text);
            ADD_FAILURE() << text;
        } catch (const std::exception& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

TEST(JsonBenchmarkTest, APressShowsTheMeasuredTime) {
    Gallery::SceneDriver driver;
    driver.Open("Testers/JsonBenchmark");
    driver.Tap("SafeArea/Panel/Rows/HeavyRead/AJson");
    const std::string last = driver.Get<Engine::Label>("SafeArea/Panel/Rows/Last").text;
    EXPECT_TRUE(last.starts_with("Last: Heavy_Deserialize_AJson × 5 → ")) << last;
}

}
}
