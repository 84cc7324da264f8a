#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Math/Vector2.h"
#include "Game/Services/Saves/Records/Digging.h"

// What the digging screen shows. Pictures are the names of their sprites.
namespace Game::Services::Windows::Digging {

using Saves::DiggingShapeType;

struct DiggingFieldVisualsVm {
    std::string backgroundTileA;
    std::string backgroundTileB;
    std::string normalClosed;
    std::vector<std::string> normalClosedVariants;
    std::string normalOpened;
    std::string heavyClosed;
    std::string heavyDamaged;
    std::string unbreakable;
    std::string moleHole;
    std::map<std::string, std::string> bonusByType;
    std::map<DiggingShapeType, std::string> hiddenGemByType;
};

struct DiggingGoalSlotVm {
    DiggingShapeType shapeType = DiggingShapeType::None;
    Engine::Vector2 position;
    Engine::Vector2 size;
    float rotation = 0;
};

struct DiggingGoalLayoutVm {
    std::vector<DiggingGoalSlotVm> slots;
    bool useWideGoalArea = false;
};

struct DiggingGoalShapeVm {
    std::string silhouette;
    std::string gem;
    Engine::Vector2 fillRatio;
};

struct DiggingRewardPreviewVm {
    std::string icon;
    std::string amountText;
};

struct DiggingRewardBarItemVm {
    int32_t stageNumber = 0;
    bool isCurrent = false;
    bool isClaimed = false;
    bool isChest = false;
    std::string amountText;
    std::string icon;
    std::string iconGlow;
    std::string iconUnderlay;
    std::string chestBody;
    std::string chestOutline;
    std::string chestGlow;
    std::vector<DiggingRewardPreviewVm> chestContents;
};

}
