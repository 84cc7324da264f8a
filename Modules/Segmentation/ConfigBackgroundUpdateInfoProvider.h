#pragma once

namespace Velmora::Segmentation {

// Whether a newly fetched configuration may replace the current one. This is allowed only until the player is in the
// game. The game does not use this class yet.
class ConfigBackgroundUpdateInfoProvider {
public:
    bool IsAvailableToUpdateConfig() const { return m_isAvailableToUpdateConfig; }
    void SetConfigUpdateState(bool isUpdateAvailable) { m_isAvailableToUpdateConfig = isUpdateAvailable; }

private:
    bool m_isAvailableToUpdateConfig = true;
};

}
