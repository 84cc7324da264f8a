#pragma once

#include <memory>
#include <optional>
#include <span>

#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Task.h"
#include "Game/Core/Levels/Level.h"
#include "Game/Services/Content/Levels/ContentRecords.h"

namespace Game::Services::Levels {

// A level that can be dealt and played.
struct LevelToPlay {
    Core::Levels::Level level;

    // Its picture cards: "<card id>(L)" for an open card and "<card id>(S)" for the strip of a covered one. They stay for as
    // long as somebody holds them.
    std::shared_ptr<const Engine::ISpriteSource> pictures;
};

// Gives the levels of the player's language in the order of play. They are counted from 0, as the player's save does.
class ILevelProvider {
public:
    virtual ~ILevelProvider() = default;

    // The level at a place, from the device or from the server. If it cannot be had although the server answers, one of the
    // next two. None if there is nothing to play.
    virtual Engine::Task<std::optional<LevelToPlay>> LoadActualLevelDataAsync(int32_t index) = 0;

    // All levels with what is known of them without loading; none before the list itself is loaded. Do not keep it across a
    // wait: the list can be replaced by a newer one.
    virtual std::span<const LevelMapElement> BasicMapLevels() const = 0;

    // Of the level at a place, or of the last one that was loaded if there is no such place.
    virtual Core::Levels::LevelDifficulty GetLevelDifficulty(int32_t index) const = 0;

    // Of the last level that was loaded: its difficulty, and its id, which is -1 before there is one.
    virtual Core::Levels::LevelDifficulty LevelDifficulty() const = 0;
    virtual int32_t LevelID() const = 0;
};

}
