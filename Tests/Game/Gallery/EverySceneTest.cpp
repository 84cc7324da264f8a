#include <gtest/gtest.h>

#include <set>

#include "Tests/Game/Gallery/Visitor.h"

namespace Game::Gallery {
namespace {

TEST(EverySceneTest, OpensAndFindsAllItsPictures) {
    Visitor visitor(540, 960);
    std::set<std::string> missing;
    visitor.application.sprites.onMissing = [&](std::string_view name) { missing.emplace(name); };
    for (size_t i = 0; i < visitor.gallery.Scenes().size(); ++i) {
        const std::string name = visitor.gallery.Scenes()[i].name;
        SCOPED_TRACE(name);
        visitor.gallery.Open(name);
        EXPECT_EQ(visitor.gallery.Problem(), "");
        visitor.Wait(0.1);
        EXPECT_EQ(std::exchange(missing, {}), std::set<std::string>());
    }
}

TEST(EverySceneTest, OneThatCannotBeOpenedSaysWhy) {
    Visitor visitor(540, 960);
    visitor.gallery.Open({.name = "Broken", .open = [](Engine::Application&) -> std::shared_ptr<void> {
                              throw std::runtime_error("half a template");
                          }});
    EXPECT_EQ(visitor.gallery.Problem(), "half a template");
    visitor.gallery.Open("Gallery/Controls");
    EXPECT_EQ(visitor.gallery.Problem(), "");
}

}
}
