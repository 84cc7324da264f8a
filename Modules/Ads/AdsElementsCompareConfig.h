#pragma once

#include <string>
#include <vector>

namespace Velmora::Ads {

// Whether an interstitial may take the place of a rewarded ad that the player asks for.
struct AdsElementsCompareConfig {
    bool selectActiveAds = false;               // show an interstitial if no rewarded ad is ready
    bool selectProfitable = false;              // show an interstitial if it pays more
    bool showSelectAnalytics = false;           // send an event for each rewarded ad that was replaced
    std::vector<std::string> excludedNetworks;  // their revenue is not compared if isExcludeNetworksLogicActive is set
    bool isExcludeNetworksLogicActive = false;
};

// True for Facebook, Meta and the networks in `excluded`, in upper or lower case. Their revenue must not be used to
// request floor prices.
bool IsExcludedNetwork(const std::string& network, const std::vector<std::string>& excluded);

}
