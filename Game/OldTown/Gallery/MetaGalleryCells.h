#pragma once

#include "Game/OldTown/Gallery/MetaGalleryScrollerBuilder.h"
#include "Game/OldTown/Windows/PooledViews.h"
#include "Game/Services/Interface/Ui/ProgressBarComponent.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::OldTown {

// `item` is the icon where the flight of the reward starts.
struct RewardRowGalleryCellEntry {
    RewardItemData reward;
    Engine::Handle<Object> item;
};

class RewardItemView : public Engine::AreaPart {
public:
    Engine::Reference<Image> icon;
    Engine::Reference<Label> amount;
    Engine::Reference<Engine::CanvasGroup> group;
    RECORD(RewardItemView);
};
class MetaGalleryScrollerRewardItemsFactory : public UiPooledViewsFactory<RewardItemView> {};

class SceneRowGalleryCellView : public BaseView {
public:
    Signal<> Clicked;

    void Bind(const SceneRowCellData& data, Engine::Templates& templates);
    const SceneRowCellData& Data() const { return m_data; }

private:
    Control<Button> m_button{this, "Row", Clicked};
    Control<Animator> m_states{this, ""};
    Control<Object> m_preview{this, "Preview"};
    Control<Label> m_title{this, "Title"};
    Control<Label> m_unlockXp{this, "Locked/Xp"};
    Control<Services::Ui::ProgressBarComponent> m_progress{this, "Progress"};
    Control<Label> m_mark{this, "Mark"};
    SceneRowCellData m_data;
};

class RewardRowGalleryCellView : public BaseView {
public:
    void Bind(const RewardRowCellData& data, MetaGalleryScrollerRewardItemsFactory& items);
    // Puts the reward views back into the pool `items`.
    void Clear(MetaGalleryScrollerRewardItemsFactory& items);
    std::vector<RewardRowGalleryCellEntry> Entries() const;

private:
    Control<Animator> m_states{this, ""};
    Control<Object> m_content{this, "Content"};
    Control<Label> m_mark{this, "Mark"};
    RewardRowCellData m_data;
    std::vector<Engine::Handle<RewardItemView>> m_items;
};

}
