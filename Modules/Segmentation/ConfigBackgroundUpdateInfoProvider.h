#pragma once

namespace Velmora::Segmentation {

// Whether a new configuration may still replace the current one. Once the player is in the game, it should not. No code
// checks this yet.
class ConfigBackgroundUpdateInfoProvider {
public:
    bool IsAvailableToUpdateConfig() const { return m_isAvailableToUpdateConfig; }
    void SetConfigUpdateState(bool isUpdateAvailable) { m_isAvailableToUpdateConfig = isUpdateAvailable; }

private:
    bool m_isAvailableToUpdateConfig = true;
};

}
