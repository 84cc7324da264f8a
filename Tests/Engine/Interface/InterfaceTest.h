#pragma once

#include <gtest/gtest.h>

#include "Engine/Frame/Frame.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Objects/World.h"

namespace Engine {

struct InterfaceTest : testing::Test, ISpriteSource {
    InterfaceTest() {
        canvas.Add<Area>(interface);
        canvas.Add<Canvas>();
    }
    ~InterfaceTest() override {
        // Areas use the interface until they are destroyed, so they must be destroyed first.
        canvas.Destroy();
        world.FreeDestroyedObjects();
    }
    const Drawing::Sprite* FindSprite(std::string_view) const override { return nullptr; }

    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
    World world{frame};
    Interface interface{world.Root(), *this};
    Object& canvas = world.Root().AddChild("canvas");
};

}
