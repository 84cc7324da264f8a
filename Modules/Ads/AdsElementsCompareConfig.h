#pragma once

#include <string>
#include <vector>

namespace Velmora::Ads {

// Whether an interstitial may take the place of a rewarded ad that the player asks for.
struct AdsElementsCompareConfig {
    bool selectActiveAds = false;               // if no rewarded ad is ready
    bool selectProfitable = false;              // if the interstitial pays more
    bool showSelectAnalytics = false;           // send an event for each rewarded ad that was replaced
    std::vector<std::string> excludedNetworks;  // their revenue is not compared if isExcludeNetworksLogicActive is set
    bool isExcludeNetworksLogicActive = false;
};

// True for Facebook, Meta and the networks in `excluded`, in upper or lower case. Their revenue must not be used to
// compare ads or to request floor prices.
bool IsExcludedNetwork(const std::string& network, const std::vector<std::string>& excluded);

}
