#pragma once

namespace Velmora::Segmentation {

// Knows whether a new configuration may replace the current one, which should not happen once the player is in the game.
// Nothing checks this yet.
class ConfigBackgroundUpdateInfoProvider {
public:
    bool IsAvailableToUpdateConfig() const { return m_isAvailableToUpdateConfig; }
    void SetConfigUpdateState(bool isUpdateAvailable) { m_isAvailableToUpdateConfig = isUpdateAvailable; }

private:
    bool m_isAvailableToUpdateConfig = true;
};

}
