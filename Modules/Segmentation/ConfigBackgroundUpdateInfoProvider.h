#pragma once

namespace Velmora::Segmentation {

// Whether a configuration that arrives may still take the place of the one that the game began with.
class ConfigBackgroundUpdateInfoProvider {
public:
    bool IsAvailableToUpdateConfig() const { return m_isAvailableToUpdateConfig; }
    void SetConfigUpdateState(bool isUpdateAvailable) { m_isAvailableToUpdateConfig = isUpdateAvailable; }

private:
    bool m_isAvailableToUpdateConfig = true;
};

}
