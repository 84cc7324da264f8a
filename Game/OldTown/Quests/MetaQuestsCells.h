#pragma once

#include "Game/OldTown/Quests/MetaQuestsScrollerBuilder.h"
#include "Game/Services/Interface/Ui/ProgressBarComponent.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::OldTown {

struct QuestsCellClickDto {
    ObjectKey objectKey;
    int32_t cost = 0;
    Engine::Handle<Object> costIcon;  // the target of the flying stars
};

class HeaderQuestsCellView : public BaseView {
public:
    Signal<> Clicked;

    // Shows the progress from before the last change.
    void Bind(const HeaderCellData& data) {
        m_data = data;
        m_progress->Setup(data.prevPurchased, data.total);
    }
    void ChangeProgressToActualInstantly() { m_progress->Setup(m_data.purchased, m_data.total); }
    Task<> ChangeProgressToActualAsync(Engine::CancellationToken token) {
        return m_progress->ChangeProgressAsync(m_data.purchased, std::move(token));
    }
    const HeaderCellData& Data() const { return m_data; }

private:
    Control<Button> m_button{this, "", Clicked};
    Control<Services::Ui::ProgressBarComponent> m_progress{this, "Progress"};
    HeaderCellData m_data;
};

class SeparatorQuestsCellView : public BaseView {
public:
    void SetSprite(const std::string& sprite) { m_line->SetSprite(sprite); }

private:
    Control<Image> m_line{this, ""};
};

class RowQuestsCellView : public BaseView {
public:
    Signal<> Clicked;

    void Bind(const RowCellData& data);
    const RowCellData& Data() const { return m_data; }
    QuestsCellClickDto Click() const { return {m_data.objectKey, m_data.costStars, *m_costIcon}; }

    // The part of the row that is scaled when the row appears or disappears.
    Object& Animated() const { return *m_animated; }
    // Shows that the player has too few stars.
    void Refuse() { m_price->Play("refuse"); }

private:
    Control<Button> m_button{this, "Row", Clicked};
    Control<Object> m_animated{this, "Row"};
    Control<Image> m_icon{this, "Icon"};
    Control<Label> m_title{this, "Title"};
    Control<Animator> m_price{this, "Price"};
    Control<Object> m_costIcon{this, "Star"};
    Control<Label> m_cost{this, "Cost"};
    RowCellData m_data;
};

}
