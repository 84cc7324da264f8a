#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

enum class TutorialPlacement : int32_t {
    Install,  // the first tutorial of a new player
    Joker,
    PuzzleCard,
    HammerCard,
    MagnetCard,
    OrderedCategory,
    HammerCardLocker,
    MagnetCardPuzzle,
    LavaQuest,
    Digging,
};
ENUM_NAMES(TutorialPlacement, Install, Joker, PuzzleCard, HammerCard, MagnetCard, OrderedCategory, HammerCardLocker,
           MagnetCardPuzzle, LavaQuest, Digging)

struct TutorialStep {
    int32_t step = 1;
    int32_t seconds = 0;  // duration of the step
    TutorialPlacement placement = TutorialPlacement::Install;
    std::string tutorialType;
    std::optional<int32_t> levelOrder;
};

class ITutorialAnalytics {
public:
    virtual ~ITutorialAnalytics() = default;
    virtual void SendTutorialStepEvent(const TutorialStep& step) = 0;
};

class TutorialAnalytics : public ITutorialAnalytics, AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void SendTutorialStepEvent(const TutorialStep& step) override;
};

}
