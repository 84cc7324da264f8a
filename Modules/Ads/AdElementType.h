#pragma once

#include "Engine/Records/Record.h"

namespace Velmora::Ads {

enum class AdElementType : int32_t {
    Banner,
    Interstitial,  // between two things, unasked
    Rewarded,      // the player asks for it
};
ENUM_NAMES(AdElementType, Banner, Interstitial, Rewarded)

}
