#pragma once

#include <cstdint>

#include "Engine/Records/Record.h"

namespace Game::Services::Audio {

// All sounds and music. The build generates their files from the recipes with the same names in Assets/Sounds.
#define AUDIO_CLIP_TYPES                                                                                                  \
    CoinClip, CoinsWinScreenClip, HintClip, UndoClip, StartCardsClip, RestoreStockClip, WinScreenClip, LoseScreenClip,    \
        ButtonClip, HouseClip, FinishedCategoryClip, WrongMoveClip, CardMoveClip, WildJokerUse, WildJokerDestroy,         \
        InGameStreakStep, RewardSingle, RewardMultiple, KeyFly, LockUnlock, LockDestruction, MainBackgroundMusic,         \
        InGameBackgroundMusic, LastMovesBackgroundMusic, ButtonBuyClip, ShopOpenClip, CardTakeClip, Coins, KeysAppear,    \
        KeysDropped, CorgiRaceStep, CorgiRaceWin, CorgiRaceCoin, CorgiRaceChest, CorgiRaceBooster, CorgiRaceBoostersMany, \
        SpendLife, FullPiggyBankClip, PuzzleCardConnect, DayOpenClip, GiftOpenClip, LockKey, GoldenCardAppear,            \
        GoldenCardDestruction, GoldenCardBonusActivation, PuzzleEventFailTap, PuzzleEventFullPic, PuzzleEventLastWin,     \
        PuzzleEventLockTap, PuzzleEventPart, MagnetPlacedClip, HammerPlacedClip, DiggingBlockDestroy, DiggingGemFly,      \
        DiggingGemInstall, DiggingSwipeChest, DiggingSingleBooster, DiggingChargeIntoWidget, OneBoosterReward,            \
        LotsBoostersReward, StarterBoosterAppear, StarterBoosterFly, DiggingMoleJump, LavaQuestAvatarDrown,               \
        LavaQuestIslandSink, LavaQuestJump, LavaQuestCounterChange, MissedValidMoveHintClip

enum class AudioClipType : uint8_t { AUDIO_CLIP_TYPES };
ENUM_NAMES(AudioClipType, AUDIO_CLIP_TYPES)

#undef AUDIO_CLIP_TYPES

}
