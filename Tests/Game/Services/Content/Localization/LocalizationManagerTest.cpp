/*
 * Checks how the localization manager picks a language, changes it and waits for a font that has
 * to be downloaded. Start clears the texts, makes a manager on the same preferences and
 * initialises it, so a second call acts like the next start of the game. Letters plays the font
 * service: a locale equal to remote needs a download, and the test ends that download through the
 * source in download.
 */
#include "Game/Services/Content/Localization/LocalizationManager.h"

#include "Game/Services/Content/Localization/LocaleCodes.h"
#include "Game/Services/Content/Localization/ShippedTexts.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::Localization {
namespace {

struct Letters : IRemoteFontsService {
    std::string remote;
    Engine::TaskSource<bool> download;

    Engine::Task<> EnsureLoadedAsync(Engine::CancellationToken) override { co_return; }
    Engine::Task<bool> CheckFontIsRemote(std::string locale, Engine::CancellationToken) override {
        co_return locale == remote;
    }
    Engine::Task<bool> TryApplyRemoteFont(std::string, Engine::CancellationToken,
                                          Velmora::Assets::Progress progress) override {
        // The copy refers to the download that is current now, so a test can put a new source into
        // the member while this call still waits for the old one.
        const Engine::TaskSource<bool> current = download;
        progress(0.25f);
        co_return co_await current.Wait();
    }
};

struct LocalizationManagerTest : Velmora::FrameworkTest {
    // Three of these remain available, en, de and es; the blank code and xx are left out.
    Configuration::AvailableLocales configured{.codes = {{"en", 200}, {" ", 1}, {"de", 90}, {"xx", 5}, {"es", 90}}};
    Letters letters;
    Engine::Texts texts;
    Storage::PlayerPrefsStorage saved{preferences};
    Platform::Device device;
    std::vector<std::string> announced;

    std::unique_ptr<LocalizationManager> Start() {
        // Drops the texts of the last start, so that a correct text afterwards was loaded by this
        // manager.
        texts.SetLanguage("", {});
        auto manager = std::make_unique<LocalizationManager>(configured, letters, texts, saved, device, reporter, logger);
        m_changes = manager->OnLocaleChanged.Subscribe([this](const std::string& code) { announced.push_back(code); });
        // Initialisation ends even while a font is being downloaded; WaitForRemoteFontAsync covers
        // that wait.
        manager->InitAsync().Take();
        return manager;
    }
    std::string Saved() { return saved.Load<std::string>(LocalizationManager::LastSelectedLocalePpKey); }
    void Save(const char* code) { saved.Save(LocalizationManager::LastSelectedLocalePpKey, code); }

private:
    Engine::Subscription m_changes;
};

TEST_F(LocalizationManagerTest, TheGameUsesTheChosenLanguageOrElseThatOfTheDevice) {
    // An available saved language wins, whatever its case: DE on an English device gives de. If it
    // is not available, like pl, the device decides and one line is logged. A blank counts as
    // nothing saved. A Catalan device gets es; a Czech one gets English with a logged line, a
    // Swedish one gets it without.
    const struct {
        const char* saved;
        const char* device;
        const char* spoken;
        size_t complaints;
    } cases[] = {
        {"", "Catalan", "es", 0}, {"DE", "English", "de", 0}, {"pl", "German", "de", 1}, {"", "Swedish", "en", 0},
        {"", "Czech", "en", 1},   {"", "Japanese", "en", 1},  {"en", "German", "en", 0}, {" ", "Spanish", "es", 0},
    };
    for (const auto& start : cases) {
        SCOPED_TRACE(std::string(start.saved) + " on " + start.device);
        Save(start.saved);
        device.language = start.device;
        logger.lines.clear();
        const auto manager = Start();
        EXPECT_EQ(manager->SelectedLocaleCode(), start.spoken);
        EXPECT_STRCASEEQ(Saved().c_str(), start.spoken);
        EXPECT_EQ(logger.lines.size(), start.complaints) << Log();
        EXPECT_EQ(texts.Get("Settings/Language"), ShippedTextsFor(start.spoken).at("Settings/Language"));
        EXPECT_EQ(manager->AvailableLocaleCodes().size(), 3u);
    }
}

TEST_F(LocalizationManagerTest, OnlyAChangeToAnotherAvailableLanguageIsReportedAndSaved) {
    const auto manager = Start();
    // Leaves out what was announced during Start.
    announced.clear();
    // The first code changes the language and is announced in lower case. After that de is already
    // in use, and fr and the empty code are not available.
    for (const char* code : {"DE", "de", "fr", ""}) manager->ChangeLocale(code, SaveToPrefs::Yes);
    EXPECT_EQ(announced, std::vector<std::string>{"de"});
    EXPECT_EQ(Saved(), "de");
    EXPECT_EQ(manager->GetLocalizedStringAsync("Navigation/Map").Take(), "Karte");
    EXPECT_EQ(manager->GetLocalizedStringAsync("Navigation/Map", "ES").Take(), "Mapa");
    manager->DeleteDataAsync().Take();
    EXPECT_EQ(Saved(), "");

    // With no configured languages the game still starts in English, but saves nothing.
    configured.codes.clear();
    const auto alone = Start();
    EXPECT_TRUE(alone->IsInitialized());
    EXPECT_EQ(alone->SelectedLocaleCode(), "en");
    EXPECT_EQ(Saved(), "");
}

TEST_F(LocalizationManagerTest, IfTheDownloadOfAFontFailsTheGameUsesEnglishAndKeepsTheSavedLanguage) {
    letters.remote = "de";
    const std::function<void()> endings[] = {
        [this] { letters.download.SetValue(false); },
        [this] { letters.download.SetError(std::make_exception_ptr(std::runtime_error("no disk"))); },
        [this] { letters.download.Cancel(); },
    };
    for (const auto& end : endings) {
        Save("de");
        // The case before has ended its source, so a new one is needed before Start begins the
        // download.
        letters.download = {};
        const auto manager = Start();
        const auto waiting = manager->WaitForRemoteFontAsync();
        EXPECT_TRUE(manager->CurrentRemoteFontDownloadProgress().IsDownloading());
        EXPECT_EQ(manager->CurrentRemoteFontDownloadProgress().Value(), 0.25f);
        end();
        ASSERT_TRUE(waiting.IsDone()) << "otherwise the loading screen would never close";
        EXPECT_EQ(Saved(), "de");
        // After a refusal or an error the game goes on in English. After a cancelled download the
        // selected language is not checked.
        if (letters.download.Status() != Engine::TaskStatus::Cancelled) EXPECT_EQ(manager->SelectedLocaleCode(), "en");
    }
    EXPECT_TRUE(errors.empty());
}

TEST_F(LocalizationManagerTest, TheWaitForADownloadFailsWhenTheNextDownloadStarts) {
    const auto manager = Start();
    EXPECT_TRUE(manager->WaitForRemoteFontAsync().Take()) << "there is no download";
    const auto first = manager->TryApplyRemoteFont("ja", {}, FallbackToDefaultLocale::No);
    auto waiting = manager->WaitForRemoteFontAsync();
    // Here answer keeps the first download, and the fresh source serves the second, whose start
    // ends the first wait with false.
    auto answer = std::exchange(letters.download, {});
    const auto second = manager->TryApplyRemoteFont("ko", {}, FallbackToDefaultLocale::No);
    ASSERT_TRUE(waiting.IsDone());
    EXPECT_FALSE(waiting.Take());
    auto last = manager->WaitForRemoteFontAsync();
    // The late answer to the first download must not end the wait for the second.
    answer.SetValue(false);
    EXPECT_FALSE(last.IsDone());
    letters.download.SetValue(true);
    ASSERT_TRUE(last.IsDone());
    EXPECT_TRUE(last.Take());
}

TEST(LocaleCodesTest, ALocaleWithoutALanguageCodeOfTwoLettersCountsAsEnglish) {
    // The part before the hyphen counts, in lower case. fil has three letters and zh_CN has no
    // hyphen to cut at, so both give en, while -x is returned unchanged.
    const std::pair<const char*, const char*> cases[] = {{"pt-BR", "pt"}, {"EN", "en"}, {"fil", "en"},
                                                         {"zh_CN", "en"}, {"", "en"},   {"-x", "-x"}};
    for (const auto& [code, language] : cases) EXPECT_EQ(LocaleCodes::ToIso639Set1(code), language) << code;
}

}
}
