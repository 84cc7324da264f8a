#include <sys/stat.h>

#include "Engine/Records/RecordJson.h"
#include "Modules/Analytics/InHouse/InHouseAnalyticsElement.h"
#include "Modules/Analytics/InHouse/InHouseAnalyticsElementWithoutFile.h"
#include "Tests/Modules/Backend/Phone.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Velmora::Analytics::InHouse {
namespace {

struct InHouseFileProviderTest : testing::Test {
    Engine::TemporaryFolder folder;
    Engine::ManualClock clock;
    Logging::LogRecorder log;
    InHouseAnalyticsSettings settings;
    std::unique_ptr<InHouseFileProvider> files;

    InHouseFileProviderTest() { Start(); }
    void Start() {
        files = std::make_unique<InHouseFileProvider>(folder.Path(), settings, clock, log);
        files->Initialize();
    }

    void Cache(int from, int to) {
        std::vector<EventInfo> events;
        for (int i = from; i <= to; ++i) events.push_back({.eventName = "e", .eventData = "{}", .uuid = std::to_string(i)});
        files->CacheBatches(events);
        EXPECT_TRUE(events.empty());
        clock.Advance(1);
    }
    std::string Load(size_t count) {
        loaded = files->LoadEventsFromFile(count);
        std::string ids;
        for (const EventInfo& event : loaded) ids += event.uuid + " ";
        return ids;
    }
    std::vector<std::string> Names() const {
        std::vector<std::string> names;
        for (const auto& entry : std::filesystem::directory_iterator(folder / "event_stream")) {
            names.push_back(entry.path().filename().string());
        }
        std::ranges::sort(names);
        return names;
    }

    std::vector<EventInfo> loaded;
};

TEST_F(InHouseFileProviderTest, EventsAreLoadedInTheOrderInWhichTheyWereCached) {
    Cache(1, 5);
    EXPECT_EQ(Names(), std::vector<std::string>{"eventbatch_2026_01_05_T_00_00_00_000_0.evb"});
    EXPECT_EQ(folder.Read("event_stream/" + Names()[0]).substr(0, 61),
              R"({"eventName":"e","eventData":"{}","time":"","uuid":"1","userI)");
    EXPECT_EQ(Load(3), "1 2 3 ");
    EXPECT_TRUE(files->RemoveBatchFromFile(loaded));
    Start();
    Cache(6, 7);
    EXPECT_EQ(Load(9), "4 5 6 7 ");
    EXPECT_TRUE(files->RemoveBatchFromFile(loaded));
    EXPECT_TRUE(Names().empty());
}

TEST_F(InHouseFileProviderTest, TheOldestEventsAreDeletedWhenTheFilesAreFull) {
    settings.maxBatchSizeBytes = 160;  // two events
    settings.maxBatchCount = 2;
    Cache(1, 5);
    EXPECT_EQ(Load(9), "3 4 5 ");
    clock.SetUtcNow(clock.UtcNow() - std::chrono::hours(24));
    Cache(6, 7);
    EXPECT_EQ(Load(9), "5 6 7 ") << "the oldest events are deleted even if the clock was set back";
    settings.maxBatchSizeBytes = 1;
    Cache(8, 8);
    EXPECT_EQ(Load(9), "7 8 ") << "an event that is too long has a file of its own";
}

TEST_F(InHouseFileProviderTest, UnreadableLinesAreSkipped) {
    Cache(1, 1);
    const auto file = folder / "event_stream" / Names()[0];
    std::ofstream(file, std::ios::app) << "\n{}\nhalf a li";
    Cache(2, 3);
    EXPECT_EQ(Load(9), "1 2 3 ");
    loaded.resize(1);
    EXPECT_TRUE(files->RemoveBatchFromFile(loaded));
    EXPECT_EQ(Load(9), "2 3 ");
    EXPECT_EQ(folder.Read("event_stream/" + Names()[0]).find("half"), std::string::npos);
}

TEST_F(InHouseFileProviderTest, AnInterruptedRewriteOfAFileLosesNoEvents) {
    Cache(1, 2);
    const std::string name = Names()[0];
    const auto place = folder / "event_stream";
    const auto write = [&](const std::string& file, const char* text) { std::ofstream(place / file) << text; };
    write(name + "_temp.tmp", "");
    write("eventbatch_0.evb_temp.tmp", R"({"eventName":"e","uuid":"0"})");
    write("eventbatch_1.evb_temp.tmp", "");
    write("notes_temp.tmp", "mine");
    Start();
    EXPECT_EQ(Load(9), "0 1 2 ");
    EXPECT_EQ(Names(), (std::vector<std::string>{"eventbatch_0.evb", name, "notes_temp.tmp"}));
}

TEST_F(InHouseFileProviderTest, EventsAreKeptIfTheirFileCannotBeOpened) {
    Cache(1, 3);
    const auto file = folder / "event_stream" / Names()[0];
    std::filesystem::rename(file, folder / "events");
    ASSERT_EQ(mknod(file.c_str(), S_IFSOCK | 0600, 0), 0);  // a socket cannot be opened as a file
    EXPECT_FALSE(files->RemoveBatchFromFile({}));
    EXPECT_TRUE(std::filesystem::exists(file));
    std::filesystem::rename(folder / "events", file);
    EXPECT_EQ(Load(9), "1 2 3 ");
}

TEST_F(InHouseFileProviderTest, SentEventsThatCannotBeDeletedAreNotLoadedAgain) {
    Cache(1, 3);
    EXPECT_EQ(Load(2), "1 2 ");
    // The file can't be rewritten while a folder has the name of its temporary file.
    const auto obstacle = folder / "event_stream" / (Names()[0] + "_temp.tmp");
    std::filesystem::create_directories(obstacle / "x");
    EXPECT_FALSE(files->RemoveBatchFromFile(loaded));
    EXPECT_EQ(Load(9), "3 ");
    std::filesystem::remove_all(obstacle);
    EXPECT_TRUE(files->RemoveBatchFromFile({}));
    Start();
    EXPECT_EQ(Load(9), "3 ");
}

struct InHouseAnalyticsTest : testing::Test {
    TestBackend backend;
    Phone phone{backend};
    Logging::LogRecorder log;
    Engine::Signal<const Engine::Drawing::WindowEvent&> windowEvent;
    Lifecycle::ApplicationEventsInvoker events{windowEvent, log, backend.live.errors};
    InHouseAnalyticsSettings settings;
    Engine::Container container{phone.container.get()};
    std::unique_ptr<InHouseAnalyticsElement> element;

    InHouseAnalyticsTest() {
        container.Instance(log).As<Logging::IGlobalLogger, Logging::ILogger>();
        container.Instance(events);
        Start();
    }
    ~InHouseAnalyticsTest() override { element.reset(); }

    void Start() {
        element.reset();
        element = std::make_unique<InHouseAnalyticsElement>(container, settings, phone.folder);
        element->Initialize({.appsflyerId = "af", .sessionId = 3});
        element->ConfigureParams({"hash"});
    }
    void Send(const std::string& name) { element->SendEvent(EventParams(name, {{"number", 1}})); }

    std::string Received(size_t count) {
        std::string text;
        const bool have = backend.live.RunUntil([&] {
            text = backend.folder.Read("events.jsonl");
            return static_cast<size_t>(std::ranges::count(text, '\n')) >= count;
        });
        EXPECT_TRUE(have) << text;
        std::string names;
        constexpr std::string_view Key = R"("event_name":")";
        for (size_t at = 0; (at = text.find(Key, at)) != std::string::npos;) {
            at += Key.size();
            names += text.substr(at, text.find('"', at) - at) + " ";
        }
        return names;
    }
    void Run(double seconds) {
        for (double time = 0; time < seconds; time += 0.05) backend.live.frame.Run(0.05);
    }
};

TEST_F(InHouseAnalyticsTest, EventsAreSentAfterTheSignIn) {
    for (const char* name : {"1", "2", "3", "4", "5", "6", "7"}) Send(name);
    Run(1);
    EXPECT_EQ(backend.folder.Read("events.jsonl"), "");
    phone.SignIn();
    EXPECT_EQ(Received(7), "1 2 3 4 5 6 7 ");
    const std::string line = backend.folder.Read("events.jsonl");
    EXPECT_NE(line.find(R"("user_id":"1","appsflyer_id":"af","event_name":"1",)"
                        R"("event_value":"{\"number\":\"1\",\"session_id\":\"3\",\"config_hash\":\"hash\"}")"),
              std::string::npos)
        << line;
}

TEST_F(InHouseAnalyticsTest, UnsentEventsAreSentAfterARestart) {
    phone.SignIn();
    backend.server.SimulateFault({.route = "event/log", .times = 1000, .status = 500});
    Send("offline");
    ASSERT_TRUE(backend.live.RunUntil([&] { return backend.server.CallsTo("api/event/log") > 0; }));
    Send("last");
    Start();
    backend.server.EndFaults();
    Send("next");
    EXPECT_EQ(Received(3), "offline last next ");
}

TEST_F(InHouseAnalyticsTest, EventsAreWrittenToTheDiskWhenTheGameLosesTheFocus) {
    Send("a");
    windowEvent.Fire(Engine::Drawing::FocusEvent{false});
    size_t size = 0;
    for (const auto& file : std::filesystem::directory_iterator(phone.folder / "event_stream")) size += file.file_size();
    EXPECT_GT(size, 0u);
}

TEST_F(InHouseAnalyticsTest, IfEventsCannotBeSavedOnlyTheNewestStayInMemory) {
    element.reset();
    std::filesystem::remove_all(phone.folder / "event_stream");
    std::ofstream(phone.folder / "event_stream") << "a file where the folder should be";
    Start();
    for (int i = 0; i < 5000; ++i) Send("x");
    Send("newest");
    Run(1);
    phone.SignIn();
    const std::string names = Received(2000);
    EXPECT_TRUE(names.ends_with("newest ")) << names.substr(names.size() - 50);
}

TEST_F(InHouseAnalyticsTest, EventsAreAlsoSentWithoutFiles) {
    InHouseAnalyticsElementWithoutFile memory(container, {.bufferSize = 3, .maxBatchSize = 2});
    memory.Initialize({});
    // The buffer has room for three events, so the fourth is lost.
    for (const char* name : {"1", "2", "3", "4"}) memory.SendEvent(EventParams(name));
    backend.server.SimulateFault({.route = "event/log", .times = 1, .status = 500});
    phone.SignIn();
    EXPECT_EQ(Received(3), "1 2 3 ");
}

TEST(InHouseSendBackoffProviderTest, TheDelayGrowsWithEachFailureAndEndsWhenThePlayerReturns) {
    Engine::ManualClock clock;
    const InHouseAnalyticsSettings settings;
    InHouseSendBackoffProvider backoff(settings.retryDelaysMs, clock);
    for (const int32_t delay : {2000, 6000, 10000, 120000, 120000}) {
        EXPECT_TRUE(backoff.IsAttemptAllowed());
        EXPECT_EQ(backoff.OnFailure(), delay);
        EXPECT_FALSE(backoff.IsAttemptAllowed());
        clock.Advance(delay / 1000.0);
    }
    backoff.OnFailure();
    backoff.OnForegroundResumed();
    EXPECT_TRUE(backoff.IsAttemptAllowed());
    EXPECT_EQ(backoff.ConsecutiveFailures(), 6);
    backoff.OnSuccess();
    EXPECT_EQ(backoff.OnFailure(), 2000);
}

}
}
