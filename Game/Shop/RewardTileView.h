#pragma once

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Shop/PackContent.h"

namespace Game::Shop {

class RewardTileView : public BaseView, public IShopItemView {
public:
    void SetIcon(const std::string& sprite) override { m_icon->SetSprite(sprite); }
    void SetIconScale(float scale) override { m_icon->Owner().SetScale(scale); }
    void SetText(const std::string& text) override { m_text->SetTextOrKey(text); }
    void PlayBounce(float) override {}

private:
    Control<Image> m_icon{this, "Icon"};
    Control<Label> m_text{this, "Text"};
};

}
