#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <regex>

#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Town/Region/RegionScene.h"
#include "Modules/Windows/WindowsRegistration.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game {
namespace {

using namespace Engine;
using Velmora::Windows::StateWindows;
using Velmora::Windows::WindowRegistrationId;

std::string PathOf(const Object& object) {
    std::string path = object.Name();
    for (auto* above = object.Parent(); above && above->Name() != "Layers"; above = above->Parent()) {
        path = above->Name() + "/" + path;
    }
    return path;
}

bool IsInScrollView(const Object& object) { return object.Parent() && object.Parent()->GetInParents<ScrollView>(); }

// Finds the visible problems of an open window, such as missing texts, cut-off texts and covered buttons.
class Inspector {
public:
    explicit Inspector(TestPlayer& player) : m_player(player) {}

    std::vector<std::string> Inspect() {
        m_player.application.interface.LayOut();
        auto& layers = *m_player.application.world.Root().Find("Layers");
        layers.ForEach<Label>([&](Label& label) {
            if (label.IsActive() && !label.text.empty()) Look(label);
        });
        layers.ForEach<Button>([&](Button& button) {
            if (button.IsActive()) Look(button);
        });
        return m_problems;
    }

private:
    void Say(const Object& object, const std::string& what) { m_problems.push_back(PathOf(object) + " " + what); }

    void Look(const Label& label) {
        static const std::regex key("[A-Z][A-Za-z0-9]*(/[A-Za-z0-9]+)+");
        static const std::regex words("[A-Za-z]{3,}");
        static const std::regex ungrouped("x[0-9]{4}");
        const std::string shown = std::regex_replace(label.text, std::regex("<[^>]*>"), "");
        if (std::regex_match(label.text, key)) return Say(label.Owner(), "has no text for the key " + label.text);
        if (label.IsFromTemplate() && std::regex_search(shown, words)) {
            Say(label.Owner(), "says \"" + label.text + "\" in every language: give it a key");
        }
        if (std::regex_search(shown, ungrouped))
            Say(label.Owner(), "writes \"" + shown + "\" without a space after the thousands");
        const Rect room = label.LocalRect();
        const Vector2 smallest = label.MinimumSize(room.width);
        if (smallest.x > room.width + 1 || smallest.y > room.height + 1) {
            Say(label.Owner(), "has no room for \"" + label.text + "\"");
        }
        const Rect covered = label.Owner().WorldMatrix().Bounds(room);
        const Vector2 window = m_player.application.interface.WindowSize();
        if (!IsInScrollView(label.Owner()) &&
            (covered.x < -1 || covered.y < -1 || covered.x + covered.width > window.x + 1 ||
             covered.y + covered.height > window.y + 1)) {
            Say(label.Owner(), "extends beyond the screen");
        }
    }

    void Look(const Button& button) {
        if (IsInScrollView(button.Owner())) return;
        const auto* area = button.Owner().Get<Area>();
        const Object* hit = m_player.application.interface.HitTest(area->WindowRect().At({0.5f, 0.5f}));
        const bool isFree = hit && (hit == &button.Owner() || hit->IsBelow(button.Owner()));
        if (!isFree) Say(button.Owner(), "cannot be pressed: " + (hit ? PathOf(*hit) + " covers it" : "nothing is there"));
    }

    TestPlayer& m_player;
    std::vector<std::string> m_problems;
};

struct EveryWindowTest : testing::TestWithParam<TestPlayer::Screen> {};

TEST_P(EveryWindowTest, EachWindowOpensWithoutVisibleProblemsAndCloses) {
    TestPlayer player(GetParam());
    std::vector<std::string> ids;
    for (const auto& [id, registration] : player.Get<Velmora::Windows::WindowsRegistrationStorage>().All()) {
        if (!registration.isDynamic) ids.push_back(id);
    }
    for (const std::string& id : ids) {
        SCOPED_TRACE(id);
        player.Restart();
        const WindowRegistrationId window(id);
        player.Open(window);
        player.Wait(1);  // some windows begin with an animation of their own
        EXPECT_THAT(player.Problems(), testing::IsEmpty());
        if (!player.IsOpen(window)) {
            ADD_FAILURE() << "does not open";
            continue;
        }
        for (const std::string& problem : Inspector(player).Inspect()) ADD_FAILURE() << problem;

        auto* close = player.application.world.Root().Find("Layers")->Find("**/Close");
        if (close && close->IsActive() && close->Get<Button>()) {
            player.Tap(*close);
            EXPECT_FALSE(player.IsOpen(window)) << "the close button does not close the window";
        }
        auto closed = player.IsOpen(window) ? player.Get<Velmora::Windows::WindowsService>().CloseAsync(window) : Task<>();
        player.Wait(0.5);
        EXPECT_FALSE(player.IsOpen(window));
        EXPECT_THAT(player.Problems(), testing::IsEmpty());
    }
}

// On a computer, the player can resize the window at any time.
TEST(ScreenGroundTest, TheBackgroundFillsWindowsOfAnyShape) {
    using namespace Services::Windows;
    TestPlayer player;
    player.application.background = Color::Hex(0xFF00FF);
    const auto isGap = [](const uint8_t* pixel) { return pixel[0] == 255 && pixel[1] == 0 && pixel[2] == 255; };
    const auto look = [&](const std::string& screen) {
        for (const auto& [width, height] : {std::pair(1920, 1080), {1200, 1200}, {1080, 2400}, {2560, 1080}, {1080, 1920}}) {
            player.application.window.Resize(width, height);
            player.Wait(0.1);
            const Drawing::Image picture = player.application.DrawToImage();
            int gaps = 0;
            for (int y = 0; y < picture.Height(); y += 8) {
                for (int x = 0; x < picture.Width(); x += 8) gaps += isGap(picture.At(x, y));
            }
            EXPECT_EQ(gaps, 0) << screen << " at " << width << "x" << height;
        }
    };
    for (const auto& window :
         {WindowsNames::MainWindow, GameWindowsNames::ShopView, GameWindowsNames::RewardsScreen, WindowsNames::WinWindow}) {
        player.Restart();
        player.Open(window);
        look(window.ToString());
    }
    player.stage.reset();
    for (const char* scene : {"Town/Sky", "Regions/village", "Regions/harbour", "Regions/fairground", "Regions/castle"}) {
        Object& ground = player.application.templates.Create(scene, player.application.world.Root());
        if (auto* region = ground.Get<Town::MetaSceneRoot>()) region->SetVisible(true);
        look(scene);
        ground.Destroy();
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, EveryWindowTest,
                         testing::Values(TestPlayer::Screen{1080, 1920, "en"}, TestPlayer::Screen{1080, 2400, "de"},
                                         TestPlayer::Screen{1536, 2048, "es"}, TestPlayer::Screen{1920, 1080, "de"},
                                         TestPlayer::Screen{1200, 1200, "es"}),
                         [](const auto& screen) {
                             return screen.param.language + std::to_string(screen.param.width) + "x" +
                                    std::to_string(screen.param.height);
                         });

}
}
