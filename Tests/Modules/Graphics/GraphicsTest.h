#pragma once

#include <gtest/gtest.h>

#include <map>

#include "Engine/Drawing/Sprite.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"
#include "Engine/Scene/Scene.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Graphics {

struct GraphicsTest : testing::Test, Engine::ISpriteSource {
    const Engine::Drawing::Sprite* FindSprite(std::string_view name) const override {
        const auto found = sprites.find(name);
        return found == sprites.end() ? nullptr : &found->second;
    }

    static Engine::Drawing::Texture MakePage(int width = 64, int height = 64) {
        return Engine::Drawing::Texture(Engine::Drawing::Image(width, height), Engine::Drawing::Mipmaps::No);
    }

    Engine::Drawing::Texture page = MakePage();
    std::map<std::string, Engine::Drawing::Sprite, std::less<>> sprites;
    Engine::Signal<> atlasesChanged;

    Engine::ManualClock clock;
    // Warnings about components that are set up wrongly.
    std::vector<std::string> warnings;
    Engine::ErrorReporter errors{[this](std::exception_ptr error) { warnings.push_back(Engine::MessageOf(error)); }};
    Engine::Frame frame{clock, errors};
    Engine::Scene scene{{"Default"}, *this};
    SharedGraphics graphics{atlasesChanged};
    Engine::World world{frame};
};

}
