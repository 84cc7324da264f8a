#pragma once

#include "Game/OldTown/Quests/MetaQuestsScrollerController.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/OldTown/Windows/CellParts.h"
#include "Game/OldTown/Windows/FlyingObjects.h"
#include "Game/OldTown/Windows/MetaPresenter.h"

namespace Game::OldTown {

struct IMetaQuestsPopupView : IMetaPopupView {
    // The window bears the name of the scene.
    virtual void ShowScene(const std::string& sceneId) = 0;
    virtual MetaQuestsScrollerConfig& ScrollerConfig() = 0;
};

class MetaQuestsPopupView : public MetaPopupView<IMetaQuestsPopupView> {
public:
    void ShowScene(const std::string& sceneId) override { SayNameOf(*m_title, sceneId); }
    MetaQuestsScrollerConfig& ScrollerConfig() override { return *m_scrollerConfig; }

private:
    Control<Label> m_title{this, "Ribbon"};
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
