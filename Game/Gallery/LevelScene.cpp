#include "Game/Gallery/LevelScene.h"

namespace Game::Gallery {

Scene LevelScene(std::string name, std::string language, std::string levelId, Board::Look look,
                 SingleLevel::LevelSeries::PlayedBy playedBy) {
    return {std::move(name),
            [=](Engine::Application& application) -> std::shared_ptr<void> {
                auto series = std::make_shared<SingleLevel::LevelSeries>(application, language, look, playedBy);
                series->Start(levelId);
                return series;
            },
            playedBy == SingleLevel::LevelSeries::PlayedBy::Solver ? "A level that plays itself" : "A level to be played"};
}

}
