#pragma once

#include "Game/Gallery/Gallery.h"
#include "Game/SingleLevel/LevelSeries.h"

namespace Game::Gallery {

// A level to be played, or one that plays itself.
Scene LevelScene(std::string name, std::string language, std::string levelId, Board::Look look,
                 SingleLevel::LevelSeries::PlayedBy playedBy);

}
