#include "Game/Services/Player/Support/EmailSender.h"

#include "Tests/Game/Services/Content/Localization/EnglishTexts.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::Support {
namespace {

struct OneLevel : Levels::ILevelProvider {
    Engine::Task<std::optional<Levels::LevelToPlay>> LoadActualLevelDataAsync(int32_t) override { co_return std::nullopt; }
    std::span<const Levels::LevelMapElement> BasicMapLevels() const override { return {}; }
    Core::Levels::LevelDifficulty GetLevelDifficulty(int32_t) const override { return {}; }
    Core::Levels::LevelDifficulty LevelDifficulty() const override { return {}; }
    int32_t LevelID() const override { return id; }
    int32_t id = -1;
};

struct EmailSenderTest : Velmora::FrameworkTest {
    Velmora::User::UserService user;
    Platform::BuildInfoProvider buildInfo{Platform::BuildInfo{42}, std::nullopt};
    Localization::EnglishTexts texts{frame};
    OneLevel levels;
    Platform::Device device{
        .language = "German", .operatingSystem = "Linux 6", .model = "A+B & co", .applicationVersion = "1.2"};
    Platform::UrlOpenerStandIn urls;
    EmailSender sender{{user, buildInfo, texts, levels, device}, "help@example.org", urls, logger};
};

TEST_F(EmailSenderTest, AMailContainsTheDataThatTheSupportTeamNeeds) {
    const auto id = sender.TrySend("Lost 50% & more");
    ASSERT_TRUE(id);
    const std::string start = "mailto:help@example.org?subject=Quillbrook%20Deck%20-%20Lost%2050%25%20%26%20more&body=";
    EXPECT_EQ(urls.opened[0], start + "%0A%0A-%0Abalance_id%3A%20%0AMail_id%09%3A%20" + *id +
                                  "%0AApp%20locale%3A%20en%0ADevice%20Language%3A%20German%0AVersion%3A%201.2%20%2842%29"
                                  "%0AOS%3A%20Linux%206%0ADevice%3A%20A%2BB%20%26%20co");
    levels.id = 17;
    user.UpdateAccount(Velmora::User::UserInfo{.userId = 7});
    EXPECT_NE(sender.TrySend(""), id);
    EXPECT_TRUE(urls.opened[1].find("balance_id%3A%2017%0A") != std::string::npos);
    EXPECT_TRUE(urls.opened[1].ends_with("%0AUser%20id%207"));
    urls.isThere = false;
    EXPECT_FALSE(sender.TrySend(""));
}

}
}
