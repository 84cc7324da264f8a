#pragma once

namespace Velmora::Segmentation {

// Remembers whether a newly fetched configuration may replace the current one. This is allowed until the player is in
// the game. Only a boot step that the game does not run uses this class.
class ConfigBackgroundUpdateInfoProvider {
public:
    bool IsAvailableToUpdateConfig() const { return m_isAvailableToUpdateConfig; }
    void SetConfigUpdateState(bool isUpdateAvailable) { m_isAvailableToUpdateConfig = isUpdateAvailable; }

private:
    bool m_isAvailableToUpdateConfig = true;
};

}
