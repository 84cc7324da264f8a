#pragma once

#include <string_view>

namespace Game::Services::Configuration {

struct FeatureFlagKey {
    std::string_view value;
};

namespace FeatureFlags {

inline constexpr FeatureFlagKey FeatureFlagTest{"samples.feature_flag_test"};
inline constexpr FeatureFlagKey NewUIFeatureFlag{"feature.newUi"};
inline constexpr FeatureFlagKey FeatureFlagPuzzleEvent{"feature.puzzle_event"};
inline constexpr FeatureFlagKey CascadeEvents{"feature.cascade_events"};
inline constexpr FeatureFlagKey Meta{"feature.meta"};
inline constexpr FeatureFlagKey NavigationBar{"feature.navigation_bar"};
inline constexpr FeatureFlagKey MetaOld{"feature.meta_old"};
inline constexpr FeatureFlagKey StarterBooster{"feature.starter_booster"};
inline constexpr FeatureFlagKey FeatureFlagDigging{"feature.digging"};
inline constexpr FeatureFlagKey LavaQuest{"feature.lava_quest"};
inline constexpr FeatureFlagKey EndlessTreasure{"feature.endless_treasure"};
inline constexpr FeatureFlagKey AppCharge{"feature.appcharge"};
inline constexpr FeatureFlagKey AdaptiveAds{"feature.adaptive_ads"};
inline constexpr FeatureFlagKey PayerRvLimit{"feature.payer_rv_limit"};
inline constexpr FeatureFlagKey BirthdayOffer{"feature.birthday_offer"};

}

}
