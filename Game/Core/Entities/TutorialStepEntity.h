#pragma once

#include <cstdint>

namespace Game::Core::inline Entities {

enum class TutorialTargetType : uint8_t { ToCard, ToEmptyHome, ToEmptyStack, Stock, Finish };

enum class TutorialStepStateType : uint8_t { NotStarted, InProgress, Completed };

struct TutorialStepEntity {
    uint16_t targetCardIndex = 0;   // ToCard: index of the card that will be covered, in LogicWorld::cardEntities
    uint16_t cardIndex = 0;         // index of the card to be moved, in LogicWorld::cardEntities
    uint16_t targetIndex = 0;       // ToEmptyHome, ToEmptyStack: index among the home slots or play stacks
    uint16_t descriptionIndex = 0;  // in TutorialWorld::tutorialDescriptionKeys
    TutorialTargetType targetType = TutorialTargetType::ToCard;
    TutorialStepStateType stateType = TutorialStepStateType::NotStarted;
};

}
