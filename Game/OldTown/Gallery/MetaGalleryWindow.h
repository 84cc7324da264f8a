#pragma once

#include "Game/OldTown/Gallery/MetaSlider.h"
#include "Game/OldTown/Windows/FlyingObjects.h"
#include "Game/OldTown/Windows/MetaPresenter.h"

namespace Game::OldTown {

struct IMetaGalleryWindowView : IMetaPopupView {
    virtual MetaGalleryScrollerConfig& ScrollerConfig() = 0;
    // Makes the XP bar scroll with the list. The list must already contain its rows.
    virtual void InitializeTrackScrollPosition() = 0;
    virtual MetaSliderComponent& Slider() = 0;
    // Leaves room at the bottom for the tab bar, which covers this part of the window.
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

// The gallery of the old town shows all scenes along the XP road. If the player has reached new rewards, it gives them
// one after another.
class MetaGalleryPopupPresenter : public MetaPresenter<IMetaGalleryWindowView> {
public:
    using MetaPresenter::MetaPresenter;
    void Initialize() override;
    // Releases the list in Dispose, not in Release, so that the rows stay visible while the window closes.
    void Dispose() override { m_scroller.Release(); }

private:
    void OnMetaStateChanged(const MetaState& state) { m_rows = m_builder.Build(state); }

    Task<> UpdateDataAsync(CancellationToken token);
    // Gives the player a reward. If the list shows no row for the reward, returns false instead.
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
