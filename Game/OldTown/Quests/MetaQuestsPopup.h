#pragma once

#include "Game/OldTown/Quests/MetaQuestsScrollerController.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/OldTown/Windows/FlyingObjects.h"
#include "Game/OldTown/Windows/MetaPresenter.h"

namespace Game::OldTown {

struct IMetaQuestsPopupView : IMetaPopupView {
    virtual MetaQuestsScrollerConfig& ScrollerConfig() = 0;
};

class MetaQuestsPopupView : public MetaPopupView<IMetaQuestsPopupView> {
public:
    MetaQuestsScrollerConfig& ScrollerConfig() override { return *m_scrollerConfig; }

private:
    Control<MetaQuestsScrollerConfig> m_scrollerConfig{this, "Scroll"};
};

// What can be built in the old town, each for some stars. The window makes room while it is being built.
class MetaQuestsPopupPresenter : public MetaPresenter<IMetaQuestsPopupView> {
public:
    using MetaPresenter::MetaPresenter;
    void Initialize() override;
    void Release() override;

private:
    void OnMetaStateChanged(const MetaState& state);
    Task<> PurchaseObjectAsync(QuestsCellClickDto clicked, CancellationToken token);
    // True if rewards are waiting now.
    Task<bool> BuildAsync(QuestsCellClickDto clicked, CancellationToken token);
    Task<> PlayCostAnimation(int32_t cost, const Object& target, CancellationToken token);
    Task<> UpdateScrollDataAsync(CancellationToken token);

    MetaSceneService& m_scenes = Get();
    MetaQuestsScrollerBuilder m_builder{Get<MetaConfigMapsProvider>()};
    MetaQuestsScrollerController m_scroller{Get<Engine::Templates>(), Get<Engine::Tweens>(), Get<Engine::Frame>()};
    QuestsCostAnimatedObjectsFactory m_costIcons;
    std::vector<QuestsScrollerCellData> m_cells;
};

}
