#include "Engine/Objects/Templates.h"

#include <gtest/gtest.h>

#include <fstream>

#include "Engine/Frame/Frame.h"
#include "Engine/Math/Color.h"
#include "Engine/Objects/Reference.h"
#include "Engine/Objects/World.h"

namespace Engine {
namespace {

enum class Side : uint8_t { Left, Right };
ENUM_NAMES(Side, Left, Right)

struct Label : Component {
    std::string text;
    Color color;
    Side side = Side::Left;
    std::vector<Reference<Label>> others;
    std::string seen;
    void OnAwake() override { seen = text; }
    RECORD(Label);
};
RECORD_MEMBERS(Label, "Label", text, color, side, others)

struct Size : Component {
    Vector2 size;
    RECORD(Size);
};
RECORD_MEMBERS(Size, "Size", size)

struct TemplatesTest : testing::Test {
    TemplatesTest() {
        types.Add<Label>("Label");
        types.Add<Size>("Size");
        types.SetPlace("Size");
        std::filesystem::create_directories(folder / "Common");
        Write("Common/Button", R"(<template text="OK" color="#FF0000">
            <object size="40 12"><Label text="$text for $5" color="$color"/><object name="Badge" active="false"/></object>
        </template>)");
    }
    ~TemplatesTest() override { std::filesystem::remove_all(folder); }

    void Write(const std::string& address, std::string_view text) { std::ofstream(folder / (address + ".xml")) << text; }
    std::string ErrorOf(std::string_view text) {
        Write("Wrong", text);
        templates.Refresh();
        try {
            templates.Create("Wrong", world.Root());
        } catch (const TemplateError& error) {
            return error.what();
        }
        return "no error";
    }

    std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("templates" + std::to_string(getpid()));
    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
    World world{frame};
    ComponentTypes types;
    Templates templates{folder, types};
};

TEST_F(TemplatesTest, ATemplateCanUseAnotherAndOverridePartsOfIt) {
    Write("Window", R"(<template>
        <object position="5 6">
            <Label side="Right" others="Play, Play/Badge/Dot"/>
            <use template="Common/Button" name="Play" text="Go" size="80">
                <with object="Badge"><object name="Dot"><Label text="!"/></object></with>
                <Label side="Right"/>
            </use>
        </object>
    </template>)");
    Object& window = templates.Create("Window", world.Root());
    EXPECT_EQ(window.Name(), "Window");
    EXPECT_EQ(window.Position(), Vector3(5, 6, 0));
    const auto& label = *window.Get<Label>();
    ASSERT_EQ(label.others.size(), 2u);
    const auto& play = *label.others[0];
    EXPECT_EQ(play.seen, "Go for $5");
    EXPECT_EQ(play.side, Side::Right);
    EXPECT_EQ(play.color, Color::Hex(0xFF0000));
    EXPECT_EQ(play.Owner().Get<Size>()->size, (Vector2{80, 80}));
    EXPECT_EQ(label.others[1]->text, "!");
    EXPECT_EQ(label.others[1]->seen, "");  // the badge is inactive, so OnAwake was not called
}

TEST_F(TemplatesTest, ErrorsNameTheFileTheLineAndTheProblem) {
    const std::pair<const char*, const char*> cases[] = {
        {"<template>\n<object>\n<Labl/></object></template>", "Wrong.xml:3: there is no component 'Labl'"},
        {"<template><object><Label\n colour='#FFF'/></object></template>", "Wrong.xml:1: a Label has no 'colour'"},
        {"<template><object><Label side='Up'/></object></template>", "Wrong.xml:1: 'side' cannot be 'Up'"},
        {"<template><object><Label enabled='yes'/></object></template>", "Wrong.xml:1: 'enabled' cannot be 'yes'"},
        {"<template><object>Hello</object></template>", "Wrong.xml:1: an object cannot contain text"},
        {"<template><object sise='1'/></template>", "Wrong.xml:1: an object has no 'sise'"},
        {"<template>\n<use template='Missing'/></template>", "Wrong.xml:2: there is no template 'Missing'"},
        {"<template><object><Label text='$t'/></object></template>", "Wrong.xml:1: there is no parameter 't'"},
        {"<template><object><Label others='a'/></object></template>",
         "Wrong.xml: the Label of 'Wrong' has the member 'others', which refers to a missing object or component"},
        {"<template><use template='Wrong'/></template>", "Wrong.xml:1: templates use each other in a circle"},
    };
    for (const auto& [text, message] : cases) EXPECT_EQ(ErrorOf(text), message);
    EXPECT_TRUE(world.Root().Children().empty());
}

TEST_F(TemplatesTest, AChangedFileIsUsedAfterARefresh) {
    Write("Changing", "<template><object name='Old'/></template>");
    EXPECT_EQ(templates.Create("Changing", world.Root()).Name(), "Old");
    Write("Changing", "<template><object name='New'/></template>");
    std::filesystem::last_write_time(folder / "Changing.xml",
                                     std::filesystem::file_time_type::clock::now() + std::chrono::seconds(5));
    EXPECT_TRUE(templates.Refresh());
    EXPECT_FALSE(templates.Refresh());
    EXPECT_EQ(templates.Create("Changing", world.Root()).Name(), "New");
}

}
}
