#pragma once

#include <memory>
#include <optional>
#include <span>

#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Task.h"
#include "Game/Core/Levels/Level.h"
#include "Game/Services/Content/Levels/ContentRecords.h"

namespace Game::Services::Levels {

struct LevelToPlay {
    Core::Levels::Level level;

    // Two sprites for each picture card, for example "apple(L)" and the smaller "apple(S)". They stay loaded as long as
    // this pointer exists.
    std::shared_ptr<const Engine::ISpriteSource> pictures;
};

// Provides the levels of the player's language in the order of play. The first index is 0, as in the player's save.
class ILevelProvider {
public:
    virtual ~ILevelProvider() = default;

    // Loads the level at `index` from the device or the server. If this fails although the server can be reached, tries
    // the next two levels. Returns nullopt if no level could be loaded.
    virtual Engine::Task<std::optional<LevelToPlay>> LoadActualLevelDataAsync(int32_t index) = 0;

    // The list of all levels. Empty until the list has been loaded. Do not keep the span across a co_await, because a
    // newer list may replace this one.
    virtual std::span<const LevelMapElement> BasicMapLevels() const = 0;

    // The difficulty of the level at `index`. If there is no such level, that of the last level that was loaded.
    virtual Core::Levels::LevelDifficulty GetLevelDifficulty(int32_t index) const = 0;

    // The difficulty and id of the last level that was loaded. The id is -1 if no level has been loaded yet.
    virtual Core::Levels::LevelDifficulty LevelDifficulty() const = 0;
    virtual int32_t LevelID() const = 0;
};

}
