#pragma once

#include "Game/OldTown/Gallery/MetaSlider.h"
#include "Game/OldTown/Windows/FlyingObjects.h"
#include "Game/OldTown/Windows/MetaPresenter.h"

namespace Game::OldTown {

struct IMetaGalleryWindowView : IMetaPopupView {
    virtual MetaGalleryScrollerConfig& ScrollerConfig() = 0;
    // From then on the bar of XP follows the list, which has its whole length.
    virtual void InitializeTrackScrollPosition() = 0;
    virtual MetaSliderComponent& Slider() = 0;
    // The bar at the foot of the menu lies over it.
    virtual void MakeRoomForBar() = 0;
};

class MetaGalleryWindowView : public MetaPopupView<IMetaGalleryWindowView> {
public:
    MetaGalleryScrollerConfig& ScrollerConfig() override { return *m_scrollerConfig; }
    void InitializeTrackScrollPosition() override {
        Owner().ForEach<MetaTrackScrollPositionComponent>([](auto& track) { track.Initialize(); });
    }
    MetaSliderComponent& Slider() override { return *m_slider; }
    void MakeRoomForBar() override {
        constexpr float BarHeight = 204;
        m_road->size.y -= BarHeight;
    }

private:
    Control<MetaGalleryScrollerConfig> m_scrollerConfig{this, "Scroll"};
    Control<MetaSliderComponent> m_slider{this, "Slider"};
    Control<Engine::Area> m_road{this, "Road"};
};

// All scenes of the old town along the road of XP. What the player has reached on it since the last visit arrives one after
// another.
class MetaGalleryPopupPresenter : public MetaPresenter<IMetaGalleryWindowView> {
public:
    using MetaPresenter::MetaPresenter;
    void Initialize() override;
    // Until then the rows are seen, though the window is closing.
    void Dispose() override { m_scroller.Release(); }

private:
    void OnMetaStateChanged(const MetaState& state) { m_rows = m_builder.Build(state); }

    Task<> UpdateDataAsync(CancellationToken token);
    // False if there is no row for it.
    Task<bool> ReceiveAsync(XpRoadRewardsConfig reward, CancellationToken token);
    Task<> AddToRewardsBufferAndClaimAsync(const XpRoadRewardsConfig& reward);
    Task<> PlayRewardsAnimation(std::vector<RewardRowGalleryCellEntry> entries, CancellationToken token);
    Task<> PlayRewardAnimation(RewardRowGalleryCellEntry entry, CancellationToken token);
    Object& GetRewardAnimationTarget(Services::Rewards::RewardType type) const;

    MetaGalleryScrollerBuilder m_builder{Get<MetaConfigMapsProvider>(), Get<RewardsMapProvider>(),
                                         [this](auto type) { return IconOf(type); }};
    std::string IconOf(Services::Rewards::RewardType type) const;
    MetaGalleryScrollerController m_scroller{Get<Engine::Templates>(), Get<Engine::Tweens>()};
    std::vector<GalleryScrollerCellData> m_rows;
    GalleryRewardsAnimatedObjectsFactoriesProvider m_flying;
};

}
