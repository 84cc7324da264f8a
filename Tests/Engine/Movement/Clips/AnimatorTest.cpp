#include "Engine/Movement/Clips/Animator.h"

#include "Engine/Frame/Frame.h"
#include "Engine/Math/Color.h"
#include "Engine/Movement/Clips/ClipLibrary.h"
#include "Engine/Objects/Templates.h"
#include "Engine/Objects/World.h"

#include <gtest/gtest.h>

#include <fstream>

namespace Engine {
namespace {

enum class CardSide : std::uint8_t { Face, Back };
ENUM_NAMES(CardSide, Face, Back)

struct Picture : Component {
    std::string sprite = "card";
    Color color;
    CardSide side = CardSide::Back;
    std::string derived;
    void AfterLoad() { derived = sprite + "!"; }
    RECORD(Picture);
};
RECORD_MEMBERS(Picture, "Picture", sprite, color, side)

struct AnimatorTest : testing::Test {
    AnimatorTest() {
        types.Add<Picture>("Picture");
        types.Add<Animator>("Animator", library);
        std::filesystem::create_directories(folder);
    }
    ~AnimatorTest() override { std::filesystem::remove_all(folder); }

    void Write(std::string_view name, std::string_view text) {
        std::ofstream(folder / (std::string(name) + ".xml")) << text;
    }

    Animator& Create(std::string_view clips) {
        Write("Card", clips);
        card = &world.Root().AddChild("card");
        root = &card->AddChild("Root");
        face = &root->AddChild("Face");
        picture = &root->Add<Picture>();
        card->SetActive(false);
        auto& animator = card->Add<Animator>(library);
        animator.clips = "Card";
        heard = animator.event.Subscribe([this](const ClipEvent& event) {
            log += event.name + std::to_string(event.number) + ' ';
            if (onEvent) onEvent();
        });
        card->SetActive(true);
        return animator;
    }
    std::string Take() { return std::exchange(log, {}); }

    std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("clips" + std::to_string(getpid()));
    ManualClock clock;
    std::string log;
    ErrorReporter errors{[this](const std::exception_ptr& error) { log += MessageOf(error); }};
    Frame frame{clock, errors};
    World world{frame};
    ComponentTypes types;
    ClipLibrary library{folder, types};
    Object* card = nullptr;
    Object* root = nullptr;
    Object* face = nullptr;
    Picture* picture = nullptr;
    Subscription heard;
    std::function<void()> onEvent;
};

constexpr std::string_view Flip = R"(<clips>
    <clip name="Closed"><move object="Root/Face" active="false"/></clip>
    <clip name="Flip" next="Open">
        <move object="Root" rotation="0: 0; 0.2: 0 90 0 Linear; 0.4: 0 Linear" Picture.side="0: Back; 0.2: Face"/>
        <move object="Root/Face" active="0: false; 0.2: true"/>
        <event at="0" name="start"/>
        <event at="0.4" name="end" number="9"/>
    </clip>
    <clip name="Open"/>
</clips>)";

TEST_F(AnimatorTest, AClipFiresItsEventsAndIsFollowedByTheNextClip) {
    Animator& animator = Create(Flip);
    EXPECT_FALSE(face->IsActive());
    animator.Play("Flip");
    frame.Run(0.1);
    EXPECT_EQ(root->Rotation(), Vector3(0, 45, 0));
    EXPECT_EQ(picture->side, CardSide::Back);
    EXPECT_EQ(Take(), "start0 ");
    EXPECT_NEAR(animator.Progress(), 0.25f, 1e-5f);
    frame.Run(0.1);
    EXPECT_TRUE(face->IsActive());
    EXPECT_EQ(picture->side, CardSide::Face);
    frame.Run(5);
    EXPECT_EQ(animator.Current().name, "Open");
    EXPECT_EQ(animator.Progress(), 1);
    EXPECT_EQ(root->Rotation(), Vector3());
    EXPECT_EQ(Take(), "end9 ");

    root->SetRotation({0, 0, 30});
    frame.Run(1);
    EXPECT_EQ(root->Rotation(), Vector3(0, 0, 30));
}

TEST_F(AnimatorTest, TheRateOfAClipLimitsItsUpdatesPerSecond) {
    Create(R"(<clips>
        <clip name="Drift" loops="true" rate="2"><move object="Root" position.x="0: 0; 10: 10 Linear"/></clip>
    </clips>)");
    frame.Run(0.375);
    EXPECT_EQ(root->Position().x, 0.375f);
    frame.Run(0.25);
    EXPECT_EQ(root->Position().x, 0.625f);
    frame.Run(0.25);
    EXPECT_EQ(root->Position().x, 0.625f);
    frame.Run(0.25);
    EXPECT_EQ(root->Position().x, 1.125f);
}

TEST_F(AnimatorTest, AnInterruptedClipAppliesItsFinalValues) {
    Animator& animator = Create(R"(<clips>
        <clip name="Rest"/>
        <clip name="Bounce">
            <move object="Root" position.y="0: 5; 1: 2" scale="0: 2; 1: 1" Picture.sprite="0: glow; 1: card" Picture.color.a="0.5"/>
        </clip>
        <clip name="Up" length="1"><move object="Root" position.y="7"/></clip>
        <go from="Bounce" to="Up" when="Blend" over="1"/>
    </clips>)");
    root->SetPosition({1, 2, 3});
    animator.AfterLoad();
    animator.Play("Bounce");
    EXPECT_EQ(root->Position(), Vector3(1, 5, 3));
    EXPECT_EQ(picture->derived, "glow!");
    EXPECT_EQ(picture->color, (Color{1, 1, 1, 0.5f}));
    animator.Play("Up");
    EXPECT_EQ(root->Position(), Vector3(1, 7, 3));
    EXPECT_EQ(root->Scale(), Vector3(1, 1, 1));
    EXPECT_EQ(picture->derived, "card!");

    animator.Play("Bounce");
    animator.SetTrigger("Blend");
    frame.Run(0.5);
    EXPECT_EQ(root->Scale(), Vector3(1.5f, 1.5f, 1.5f));
    animator.Play("Rest");
    EXPECT_EQ(root->Scale(), Vector3(1, 1, 1));
    EXPECT_EQ(root->Position(), Vector3(1, 7, 3));

    animator.Reset();
    EXPECT_EQ(root->Position(), Vector3(1, 2, 3));
    EXPECT_EQ(picture->color, Color());
}

TEST_F(AnimatorTest, ParametersSwitchBetweenClips) {
    Animator& animator = Create(R"(<clips>
        <clip name="Idle" length="1"><move object="Root" position="0 0"/></clip>
        <clip name="Glow" loops="true"><move object="Root" position="0: 10 0; 1: 10 0"/></clip>
        <clip name="Hit" next="Idle" length="0.1"/>
        <clip name="Full"/>
        <go from="Idle" to="Glow" when="Picked" over="0.5"/>
        <go from="Glow" to="Idle" when="!Picked"/>
        <go to="Hit" when="Hit, !Locked"/>
        <go from="Idle" to="Full" when="Count > 2"/>
    </clips>)");
    const auto now = [&] { return animator.Current().name; };
    animator.SetFlag("Picked", true);
    EXPECT_EQ(now(), "Glow");
    frame.Run(0.25);
    EXPECT_EQ(root->Position(), Vector3(5, 0, 0));
    frame.Run(2);
    EXPECT_EQ(now(), "Glow");
    EXPECT_GT(animator.Progress(), 2);
    animator.SetFlag("Picked", false);
    EXPECT_EQ(now(), "Idle");

    // A trigger stays set until it leads to another clip.
    animator.SetFlag("Locked", true);
    animator.SetTrigger("Hit");
    EXPECT_EQ(now(), "Idle");
    animator.SetFlag("Locked", false);
    EXPECT_EQ(now(), "Hit");
    frame.Run(0.2);
    EXPECT_EQ(now(), "Idle");
    animator.SetTrigger("Hit");
    animator.ResetTrigger("Hit");
    EXPECT_EQ(now(), "Idle");
    animator.SetNumber("Count", 3);
    EXPECT_EQ(now(), "Full");

    // An animator keeps its clip while it is disabled. Deactivating its object resets it to the first clip.
    animator.SetEnabled(false);
    animator.SetEnabled(true);
    EXPECT_EQ(now(), "Full");
    card->SetActive(false);
    animator.SetTrigger("Hit");
    card->SetActive(true);
    EXPECT_EQ(now(), "Idle") << "a trigger is ignored while the object is inactive";
}

TEST_F(AnimatorTest, PlayToEndReturnsWhetherTheClipReachedItsEnd) {
    Animator& animator = Create(Flip);
    onEvent = [&] {
        if (log.ends_with("end9 ")) animator.Play("Closed");
    };
    const auto flip = [&]() -> Task<> { log += co_await animator.PlayToEnd("Flip") ? "done " : "interrupted "; };
    Task<> first = flip();
    frame.Run(0.4);
    EXPECT_EQ(Take(), "start0 end9 done ");
    EXPECT_EQ(animator.Current().name, "Closed");

    Task<> second = flip();
    animator.Play("Open");
    Task<> third = flip();
    card->SetActive(false);
    Task<> whileOff = flip();
    EXPECT_EQ(Take(), "interrupted interrupted interrupted ");
    card->SetActive(true);
    Task<> fourth = flip();
    card->Destroy();
    frame.Run(0.1);
    EXPECT_TRUE(fourth.IsDone());
}

TEST_F(AnimatorTest, ShowFreezesAClipUntilPlayIsCalled) {
    Animator& animator = Create(Flip);
    animator.Show("Flip", 0.25f);
    frame.Run(1);
    EXPECT_EQ(root->Rotation(), Vector3(0, 45, 0));
    EXPECT_EQ(Take(), "");
    card->SetActive(false);
    animator.Play("Open");
    card->SetActive(true);
    EXPECT_EQ(animator.Current().name, "Open");
    animator.Play("Nothing");
    EXPECT_EQ(Take(), "Card.xml has no clip 'Nothing'");
}

TEST_F(AnimatorTest, ErrorsNameTheFileAndLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"<clips>\n</clips>", "Wrong.xml:1: there is no clip"},
        {"<clips>\n<clip name='a' next='b'/></clips>", "Wrong.xml:2: there is no clip 'b'"},
        {"<clips><clip name='a'/>\n<clip name='a'/></clips>", "Wrong.xml:1: there are several clips 'a'"},
        {"<clips><clip name='a'/><go when='x'/></clips>", "Wrong.xml:1: 'to' is missing"},
        {"<clips><clip name='a' speed='2'/></clips>", "Wrong.xml:1: 'speed' is not allowed here"},
        {"<clips><clip name='a'>\n<move colour='1'/></clip></clips>", "Wrong.xml:2: there is no 'colour' to move"},
        {"<clips><clip name='a'><move Picture.color.q='1'/></clip></clips>",
         "Wrong.xml:1: there is no 'Picture.color.q' to move"},
        {"<clips><clip name='a'><move scale='0: 1; 0: 2'/></clip></clips>", "Wrong.xml:1: 'scale' cannot be '0: 1; 0: 2'"},
        {"<clips><clip name='a'><move scale='big'/></clip></clips>", "Wrong.xml:1: 'scale' cannot be 'big'"},
        {"<clips><clip name='a'/><go to='a' when='x > many'/></clips>", "Wrong.xml:1: 'when' cannot be 'x > many'"},
    };
    for (const auto& [text, message] : cases) {
        Write("Wrong", text);
        try {
            ClipLibrary(folder, types).Load("Wrong");
            ADD_FAILURE() << text;
        } catch (const TemplateError& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

}
}
