#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "Engine/Events/ReactiveProperty.h"
#include "Engine/Events/Signal.h"
#include "Engine/Math/Vector2.h"
#include "Engine/Scene/Scene.h"
#include "Game/Core/Entities/GameStateEntity.h"
#include "Game/Services/Interface/Windows/WildJokerSelectionPlayStackData.h"
#include "Game/Services/Trade/Ads/IAdsBreakService.h"
#include "Platform/Haptics/Haptics.h"

namespace Game::Board {

class BoardView;

using Services::Ads::AdBreakTriggerType;
using Services::Windows::WildJokerSelectionPlayStackData;

struct LoseEventData {
    Core::LoseReason reason = Core::LoseReason::None;
    int32_t cardsLeftAmount = 0;  // cards that are not in a home slot yet
    bool lastMoveWasToHome = false;
};

// An object that flies over the board from one world position to another.
struct AnimationSignalData {
    Engine::Vector2 from;
    Engine::Vector2 to;
    std::string sprite;
    std::function<void()> onComplete;
    bool stopAnim = false;  // starts no flight, but ends those that are still in progress
};

using WildJokerSelectionAnswer =
    std::function<void(BoardView& board, const std::vector<WildJokerSelectionPlayStackData>& stacks)>;

struct GameplaySignals {
    explicit GameplaySignals(const Engine::ErrorReporter& errors) : onlyRestoreStockAvailable(errors) {}

    // Sent by the board.
    Engine::Signal<> winSignal;
    Engine::Signal<const LoseEventData&> loseSignal;
    Engine::Signal<AdBreakTriggerType> adBreakSignal;  // a suitable moment for an ad break
    Engine::Signal<> onRestoreStockUndone;
    Engine::Signal<Platform::VibrationType> hapticSignal;
    // Sent only during an event that gives tokens for completed categories or for golden cards.
    Engine::Signal<> onCategoryCompleted;
    Engine::Signal<> onGoldenCardBonusActivated;
    // Requests to draw a flight. See GameplayAnimationsHandler.
    Engine::Signal<const AnimationSignalData&> onKeyCollectedAnim;
    Engine::Signal<const AnimationSignalData&> onWildJokerUsedAnim;
    // True if turning over the waste is the only move that is left.
    Engine::ReactiveProperty<bool> onlyRestoreStockAvailable;

    // Sent to the board.
    Engine::Signal<int32_t> onContinueGame;  // a lost level continues with this number of additional moves
    // Begins (true) or ends (false) the selection of a play stack for a joker. The callback may be empty. It receives
    // the stacks that can take a joker, so that the selection's popup can highlight them.
    Engine::Signal<bool, const WildJokerSelectionAnswer&> onActivateWildJokerSelection;
    Engine::Signal<> onLevelExit;  // the player leaves and can resume the level later
    Engine::Signal<> onLevelRestart;
    Engine::Signal<> onLevelExitWithFail;
};

}
