#pragma once

#include "Game/OldTown/Quests/MetaQuestsScrollerController.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/OldTown/Windows/CellParts.h"
#include "Game/OldTown/Windows/FlyingObjects.h"
#include "Game/OldTown/Windows/MetaPresenter.h"

namespace Game::OldTown {

struct IMetaQuestsPopupView : IMetaPopupView {
    // Shows the name of the scene as the title of the window.
    virtual void ShowScene(const std::string& sceneId) = 0;
    virtual MetaQuestsScrollerConfig& ScrollerConfig() = 0;
};

class MetaQuestsPopupView : public MetaPopupView<IMetaQuestsPopupView> {
public:
    void ShowScene(const std::string& sceneId) override { ShowNameOf(*m_title, sceneId); }
    MetaQuestsScrollerConfig& ScrollerConfig() override { return *m_scrollerConfig; }

private:
    Control<Label> m_title{this, "Ribbon"};
    Control<MetaQuestsScrollerConfig> m_scrollerConfig{this, "Scroll"};
};

// Lists the objects that can be built in the old town, with their prices in stars.
class MetaQuestsPopupPresenter : public MetaPresenter<IMetaQuestsPopupView> {
public:
    using MetaPresenter::MetaPresenter;
    void Initialize() override;
    void Release() override;

private:
    void OnMetaStateChanged(const MetaState& state);
    Task<> PurchaseObjectAsync(QuestsCellClickDto clicked, CancellationToken token);
    // Returns true if the gallery must open now to give rewards.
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
