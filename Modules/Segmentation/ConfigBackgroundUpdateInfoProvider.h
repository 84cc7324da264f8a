#pragma once

namespace Velmora::Segmentation {

// Remembers whether a newly fetched configuration may replace the current one. This is allowed until the player is in
// the game. Only RemoteConfigsFetchStep uses this class, and the game does not run this boot step.
class ConfigBackgroundUpdateInfoProvider {
public:
    bool IsAvailableToUpdateConfig() const { return m_isAvailableToUpdateConfig; }
    void SetConfigUpdateState(bool isUpdateAvailable) { m_isAvailableToUpdateConfig = isUpdateAvailable; }

private:
    bool m_isAvailableToUpdateConfig = true;
};

}
