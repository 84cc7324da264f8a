#include "Game/Services/Player/Quests/QuestSystem.h"
#include "Game/Services/Player/Quests/QuestSystemInstaller.h"

#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Services::Quests {
namespace {

struct CardLaid {
    int count = 1;
};

struct LayCards : StagedQuestBase, IQuestTriggerWithPayload<CardLaid> {
    explicit LayCards(std::string questId, QuestType questType = QuestType::OneTime, int32_t stageCount = 1)
        : id(std::move(questId)), type(questType), stages(stageCount) {}

    std::string_view Id() const override { return id; }
    std::string_view FeatureId() const override { return "cards"; }
    QuestType Type() const override { return type; }
    QuestPriority Priority() const override { return priority; }
    std::string_view TitleKey() const override { return "title"; }
    std::string_view DescriptionKey() const override { return "description"; }
    const std::vector<RewardDto>& Rewards() const override { return rewards; }
    bool CanUnlock() const override { return canUnlock; }
    int32_t GetProgress() const override { return laid; }
    int32_t StageCount() const override { return stages; }
    int32_t CurrentProgress() const override { return laid; }
    int32_t CurrentGoal() const override { return 10 * (CurrentStage() + 1); }
    void OnTrigger(const CardLaid& cards) override { laid += cards.count; }
    void OnProgressRestored(int32_t progress) override { laid = progress; }
    void OnProgressReset() override { laid = 0; }

    std::string id;
    QuestType type;
    int32_t stages;
    QuestPriority priority = QuestPriority::Normal;
    std::vector<RewardDto> rewards{{RewardType::Coins, 5}};
    bool canUnlock = true;
    int32_t laid = 0;
};

struct Coins : IQuestRewardApplier {
    std::string_view FeatureId() const override { return "cards"; }
    void Apply(const std::vector<RewardDto>& rewards) override { coins += rewards.at(0).amount; }
    int32_t coins = 0;
};

struct QuestSystemTest : PlayerFixture {
    LayCards once{"once"}, again{"again", QuestType::Repeatable}, staged{"staged", QuestType::OneTime, 3}, locked{"locked"};
    Coins given;
    QuestSystem& quests = [this]() -> QuestSystem& {
        for (LayCards* quest : {&once, &again, &staged, &locked}) container.Instance(*quest).As<QuestBase>();
        container.Instance(given).As<IQuestRewardApplier>();
        InstallQuestSystem(container);
        return Get<QuestSystem>();
    }();

    QuestSystemTest() {
        locked.canUnlock = false;
        quests.Initialize();
    }
    std::string Saved() const {
        std::string text;
        for (const auto& entry : const_cast<QuestSystemTest*>(this)->Data().questsData.entries) {
            text += *entry.questId + ":" + std::string(Engine::NameOf(static_cast<QuestStatus>(entry.status))) + ":" +
                    std::to_string(entry.progress) + ":" + std::to_string(entry.stage) + " ";
        }
        return text;
    }
};

TEST_F(QuestSystemTest, QuestsAreCompletedClaimedAndSaved) {
    quests.Fire(CardLaid{10});
    EXPECT_EQ(Saved(), "once:Active:10:0 again:Active:10:0 staged:Active:10:0 ");
    quests.EvaluateAll("others");
    EXPECT_FALSE(quests.HasPendingRewards());
    quests.EvaluateAll();
    EXPECT_EQ(quests.GetPendingClaim("cards"), (std::vector<QuestBase*>{&once, &again}));
    EXPECT_EQ(staged.CurrentStage(), 1);

    for (const char* id : {"once", "once", "again", "staged", "unknown"}) quests.ClaimReward(id);
    EXPECT_EQ(given.coins, 10);
    EXPECT_EQ(Saved(), "once:Claimed:10:0 again:Active:0:0 staged:Active:10:1 locked:Locked:0:0 ");

    quests.DeactivateQuests("cards");
    quests.Fire(CardLaid{10});
    EXPECT_EQ(Saved(), "once:Claimed:10:0 again:Inactive:0:0 staged:Inactive:10:1 locked:Inactive:0:0 ");

    LayCards next{"staged", QuestType::OneTime, 3};
    QuestSystem later({&next}, {}, Get<Saves::UserDataService>());
    later.Initialize();
    later.ActivateQuests("cards");
    EXPECT_EQ(next.CurrentStage(), 1);
    EXPECT_EQ(next.NormalizedProgressForProgressBar(), 0.5f);
}

TEST_F(QuestSystemTest, QuestsAreSortedByPriorityOrProgress) {
    again.priority = QuestPriority::High;
    staged.laid = 5;
    EXPECT_EQ(quests.GetActiveSortedByPriority(), (std::vector<QuestBase*>{&again, &once, &staged}));
    EXPECT_EQ(quests.GetActiveSortedByProgressAndPriority(), (std::vector<QuestBase*>{&staged, &again, &once}));
}

}
}
