#pragma once

#include <string>
#include <vector>

namespace Velmora::Ads {

// Which of two loaded formats is shown to somebody who has asked for a reward.
struct AdsElementsCompareConfig {
    bool selectActiveAds = false;   // the other one, when that which was asked for is not there
    bool selectProfitable = false;  // the one that pays more
    bool showSelectAnalytics = false;
    std::vector<std::string> excludedNetworks;  // what they say of their worth is not to be compared
    bool isExcludeNetworksLogicActive = false;
};

// Of some networks it is known that what they say about their worth means nothing. Letters may be small or capital.
bool IsExcludedNetwork(const std::string& network, const std::vector<std::string>& excluded);

}
