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
    int32_t cardsLeftAmount = 0;  // that have not gone home
    bool lastMoveWasToHome = false;
};

// Something flies over the board, from one place of the world to another.
struct AnimationSignalData {
    Engine::Vector2 from;
    Engine::Vector2 to;
    std::string sprite;
    std::function<void()> onComplete;  // it has arrived
    bool stopAnim = false;             // nothing new: what is still in flight comes to its end
};

using WildJokerSelectionAnswer =
    std::function<void(BoardView& board, const std::vector<WildJokerSelectionPlayStackData>& stacks)>;

// What a level and those who run it tell one another.
struct GameplaySignals {
    explicit GameplaySignals(const Engine::ErrorReporter& errors) : onlyRestoreStockAvailable(errors) {}

    // From the board.
    Engine::Signal<> winSignal;
    Engine::Signal<const LoseEventData&> loseSignal;
    Engine::Signal<AdBreakTriggerType> adBreakSignal;  // a good moment for one
    Engine::Signal<> onRestoreStockUndone;
    Engine::Signal<Platform::VibrationType> hapticSignal;
    // Earn tokens of the event that runs.
    Engine::Signal<> onCategoryCompleted;
    Engine::Signal<> onGoldenCardBonusActivated;
    // To be drawn by those who run the level: see GameplayAnimationsHandler.
    Engine::Signal<const AnimationSignalData&> onKeyCollectedAnim;
    Engine::Signal<const AnimationSignalData&> onWildJokerUsedAnim;
    // Whether nothing but turning the waste over is left to do.
    Engine::ReactiveProperty<bool> onlyRestoreStockAvailable;

    // To the board.
    Engine::Signal<int32_t> onContinueGame;  // a lost level goes on with so many moves more
    // The player chooses a stack for a joker, or has chosen. Meanwhile the order in which the offered cards are drawn belongs
    // to whoever asks; the answer may be empty.
    Engine::Signal<bool, const WildJokerSelectionAnswer&> onActivateWildJokerSelection;
    Engine::Signal<> onLevelExit;  // the player leaves, and may come back
    Engine::Signal<> onLevelRestart;
    Engine::Signal<> onLevelExitWithFail;
};

}
