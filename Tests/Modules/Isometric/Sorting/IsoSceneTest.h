/*
 * Sets up a small world for the sorter tests: a floor with a sorter, a scene with one layer, and a
 * frame that moves on when Run is called. Tests fill the floor with Put and read the results with
 * the static helpers. Reported errors are collected as text in the warnings. The members are built
 * in the order of their declaration, and the later ones take references to the earlier ones.
 */
#pragma once

#include <gtest/gtest.h>

#include "Engine/Drawing/Sprite.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Frame/Jobs.h"
#include "Engine/Objects/World.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Modules/Isometric/Floor/IsoWorld.h"
#include "Modules/Isometric/Frames/PlayModeExecuteDriver.h"
#include "Modules/Isometric/Sorting/IsoChildrenSorter.h"
#include "Modules/Isometric/Sorting/IsoFootprint.h"
#include "Modules/Isometric/Sorting/IsoSortable.h"

namespace Velmora::Isometric::inline Sorting {

struct IsoSceneTest : testing::Test, Engine::ISpriteSource {
    const Engine::Drawing::Sprite* FindSprite(std::string_view) const override { return &picture; }

    Engine::Object& AddFloor(const std::string& name, Engine::Object* parent = nullptr) {
        Engine::Object& added = (parent ? *parent : world.Root()).AddChild(name);
        added.Add<IsoChildrenSorter>(frame, jobs);
        return added;
    }

    // Adds an object with a picture and a footprint of one floor unit. If it has a height, it is a platform.
    IsoSortable& Put(const std::string& name, Engine::Vector2 place, float height = 0, Engine::Object* parent = nullptr) {
        Engine::Object& object = (parent ? *parent : *floor).AddChild(name);
        object.SetPosition(FloorProjection().ToWorld(place));
        object.Add<Engine::SortingGroup>(scene);
        object.AddChild("Picture").Add<Engine::SpriteRenderer>(scene).SetSprite("any");
        object.Add<IsoFootprint>().SetHeight(height);
        // The sortable comes last, because a sorter skips an object that has no SortingGroup yet.
        return object.Add<IsoSortable>(driver);
    }

    static int32_t OrderOf(const IsoSortable& sortable) { return sortable.Owner().Get<Engine::SortingGroup>()->order; }
    // Relies on Put adding the picture as the first child. The height is relative to the object,
    // so it shows the lift alone.
    static float PictureHeight(const IsoSortable& sortable) { return sortable.Owner().Children()[0]->Position().y; }

    void Run(double seconds = 0.02) { frame.Run(seconds); }

    // Stands before the error reporter, whose callback writes to it.
    std::vector<std::string> warnings;
    Engine::Drawing::Sprite picture{.source = {0, 0, 200, 200}};
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[this](std::exception_ptr error) { warnings.push_back(Engine::MessageOf(error)); }};
    Engine::Frame frame{clock, errors};
    Engine::Scene scene{{"Default"}, *this};
    PlayModeExecuteDriver driver{frame};
    Engine::Jobs jobs;
    Engine::World world{frame};
    // AddFloor uses the world, the frame and the jobs, so this has to stay below them.
    Engine::Object* floor = &AddFloor("Floor");
};

}
