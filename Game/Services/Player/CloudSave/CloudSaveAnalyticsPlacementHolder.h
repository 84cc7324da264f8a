#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "Engine/Events/DisposableAction.h"

namespace Game::Services::CloudSave {

enum class CloudSaveAnalyticsPlacement : int32_t { Loading, Main, InGame, Settings, Win, Fail, About, RateUsStars, Shop };

// Remembers which screen is open. Popups about saved games can appear over any screen, and their analytics events name
// that screen.
class ICloudSaveAnalyticsPlacementHolder {
public:
    virtual ~ICloudSaveAnalyticsPlacementHolder() = default;
    virtual CloudSaveAnalyticsPlacement Current() const = 0;
    virtual void SetScreen(CloudSaveAnalyticsPlacement screen) = 0;
    virtual void EnterOverlay(CloudSaveAnalyticsPlacement overlay) = 0;
    virtual void ExitOverlay(CloudSaveAnalyticsPlacement overlay) = 0;
};

[[nodiscard]] inline Engine::DisposableAction EnterOverlay(ICloudSaveAnalyticsPlacementHolder& holder,
                                                           CloudSaveAnalyticsPlacement overlay) {
    holder.EnterOverlay(overlay);
    return Engine::DisposableAction([&holder, overlay] { holder.ExitOverlay(overlay); });
}

class CloudSaveAnalyticsPlacementHolder : public ICloudSaveAnalyticsPlacementHolder {
public:
    CloudSaveAnalyticsPlacement Current() const override { return m_overlays.empty() ? m_screen : m_overlays.back(); }
    void SetScreen(CloudSaveAnalyticsPlacement screen) override { m_screen = screen; }
    void EnterOverlay(CloudSaveAnalyticsPlacement overlay) override { m_overlays.push_back(overlay); }
    void ExitOverlay(CloudSaveAnalyticsPlacement overlay) override {
        const auto last = std::find(m_overlays.rbegin(), m_overlays.rend(), overlay);
        if (last != m_overlays.rend()) m_overlays.erase(std::next(last).base());
    }

private:
    CloudSaveAnalyticsPlacement m_screen = CloudSaveAnalyticsPlacement::Loading;
    std::vector<CloudSaveAnalyticsPlacement> m_overlays;
};

}
