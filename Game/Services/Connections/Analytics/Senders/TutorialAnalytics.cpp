#include "Game/Services/Connections/Analytics/Senders/TutorialAnalytics.h"

namespace Game::Services::Analytics::inline Senders {

static std::string_view NameOf(TutorialPlacement placement) {
    switch (placement) {
        case TutorialPlacement::HammerCard:
        case TutorialPlacement::HammerCardLocker:
            return "hammer_card";
        case TutorialPlacement::MagnetCard:
        case TutorialPlacement::MagnetCardPuzzle:
            return "magnet_card";
        case TutorialPlacement::Digging:
            return "digging";
        default:
            return Engine::NameOf(placement);
    }
}

void TutorialAnalytics::SendTutorialStepEvent(const TutorialStep& step) {
    EventParams event(AnalyticsEvents::TutorialStep, {{AnalyticsParams::Placement, NameOf(step.placement)},
                                                      {AnalyticsParams::StepKey, step.step},
                                                      {AnalyticsParams::TimeToStepKey, step.seconds}});
    if (step.levelOrder) event.Add(AnalyticsParams::LevelOrder, *step.levelOrder);
    Send(event.AddIfKnown(AnalyticsParams::TutorialType, step.tutorialType));
}

}
