#pragma once

namespace Velmora::Segmentation {

// False once the player is in the game, because a new configuration should then not replace the current one. Nothing
// checks this yet.
class ConfigBackgroundUpdateInfoProvider {
public:
    bool IsAvailableToUpdateConfig() const { return m_isAvailableToUpdateConfig; }
    void SetConfigUpdateState(bool isUpdateAvailable) { m_isAvailableToUpdateConfig = isUpdateAvailable; }

private:
    bool m_isAvailableToUpdateConfig = true;
};

}
