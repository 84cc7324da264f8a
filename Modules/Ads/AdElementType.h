#pragma once

#include "Engine/Records/Record.h"

namespace Velmora::Ads {

enum class AdElementType : int32_t {
    Banner,
    Interstitial,  // shown at breaks in the game; the player does not ask for it
    Rewarded,
};
ENUM_NAMES(AdElementType, Banner, Interstitial, Rewarded)

}
