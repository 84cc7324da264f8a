/*
 * Defines the receivers as bits, with helpers to combine, remove and test them.
 */
#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Velmora::Analytics {

// A set of receivers of analytics events (bit flags).
enum class AnalyticsType : int32_t {
    None = 0,
    Firebase = 1,
    Appsflyer = 2,
    All = 3,  // only Firebase and Appsflyer; AllPossible contains all receivers
    Facebook = 4,
    InHouse = 8,
    // The sum of the four single bits, 1 + 2 + 4 + 8. A new receiver needs the next free bit, a
    // larger value here and a place in the list in GetIndividualFlags.
    AllPossible = 15,
};
ENUM_NAMES(AnalyticsType, None, Firebase, Appsflyer, All, Facebook, InHouse, AllPossible)

constexpr AnalyticsType operator|(AnalyticsType a, AnalyticsType b) {
    return static_cast<AnalyticsType>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}
constexpr AnalyticsType operator&(AnalyticsType a, AnalyticsType b) {
    return static_cast<AnalyticsType>(static_cast<int32_t>(a) & static_cast<int32_t>(b));
}
// Taking Firebase from All, 3 without 1, leaves 2. Bits that were not set stay unset.
constexpr AnalyticsType Without(AnalyticsType types, AnalyticsType removed) {
    return static_cast<AnalyticsType>(static_cast<int32_t>(types) & ~static_cast<int32_t>(removed));
}
// Asking for None is true for any set.
constexpr bool HasAll(AnalyticsType types, AnalyticsType asked) { return (types & asked) == asked; }

std::vector<AnalyticsType> GetIndividualFlags(AnalyticsType types);
std::string ToFriendlyString(AnalyticsType types);

}
