#pragma once

namespace Velmora::Segmentation {

// Whether a configuration that arrives now may replace the one that the game has started with.
class ConfigBackgroundUpdateInfoProvider {
public:
    bool IsAvailableToUpdateConfig() const { return m_isAvailableToUpdateConfig; }
    void SetConfigUpdateState(bool isUpdateAvailable) { m_isAvailableToUpdateConfig = isUpdateAvailable; }

private:
    bool m_isAvailableToUpdateConfig = true;
};

}
