#include "Game/Services/Content/Localization/RemoteFontsService.h"

#include "Engine/Assets/BuiltFolder.h"
#include "Engine/Assets/SpriteStore.h"
#include "Engine/Objects/World.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::Localization {
namespace {

struct RemoteFontsServiceTest : Velmora::FrameworkTest, Velmora::Assets::IAssetDownloadAnalytics {
    Engine::World world{frame};
    Engine::ComponentTypes types;
    Engine::Templates templates{"Assets/Templates", types};
    Engine::Assets::SpriteStore sprites;
    Engine::TextStyles styles{Engine::Assets::BuiltFolder / "fonts", sprites};
    std::vector<std::string> downloads;

    RemoteFontsServiceTest() {
        container.Instance(world);
        container.Instance(templates);
        container.Instance(sprites).As<Engine::ISpriteSource>();
    }
    void SendAssetDownloadEvent(const Velmora::Assets::AssetDownload& download) override {
        downloads.push_back(download.assetKey + (download.isSuccessful ? "" : " failed"));
    }
};

TEST_F(RemoteFontsServiceTest, EachFontOfTheGameGetsTheLettersOfTheLanguage) {
    RemoteFontsService fonts(container.Get<Velmora::Assets::AssetsLoaderService>(),
                             container.Get<Velmora::Memory::MemoryContextRoot>(), styles, *this, frame, logger);
    fonts.EnsureLoadedAsync().Take();
    EXPECT_FALSE(fonts.CheckFontIsRemote("de").Take());
    EXPECT_TRUE(fonts.TryApplyRemoteFont("de").Take());
    EXPECT_TRUE(downloads.empty()) << "the game's own fonts have all German letters";

    EXPECT_TRUE(fonts.CheckFontIsRemote("JA").Take());
    EXPECT_TRUE(fonts.TryApplyRemoteFont("ja").Take());
    EXPECT_EQ(downloads, std::vector<std::string>{"RemoteFontSettingsJA"});
    const int version = styles.Font("Fredoka-Bold").Version();
    EXPECT_TRUE(fonts.TryApplyRemoteFont("ja").Take());
    EXPECT_EQ(styles.Font("Fredoka-Bold").Version(), version) << "otherwise all texts would be laid out again";
    for (const char* font : {"Fredoka-Medium", "Fredoka-Bold", "Nunito-Black"}) {
        EXPECT_TRUE(styles.Font(font).For(U'語').Has(U'語')) << font;
    }
    EXPECT_EQ(Log(), "");
}

}
}
