#pragma once

#include <span>

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Shop/PackContent.h"

namespace Game::LiveOps::inline Events {

// A bubble that is shown for two seconds and ignores touches. Its templates are LiveOps/TextInfo, which is placed above
// its target, and LiveOps/RewardsInfo, which is placed below.
class InfoView : public BaseView {
public:
    // Only for the template LiveOps/RewardsInfo.
    void SetRewards(std::span<const Shop::GameRewardEntry> rewards, const Shop::SpecialPackViewContentBuilder& builder);
    void ShowAt(const Object& place);
    void Hide();
    bool IsShown() const { return m_animator->Current().name == "show"; }

private:
    Control<Animator> m_animator{this, ""};
    Control<Engine::Area> m_body{this, "Body"};
    Control<Object> m_content{this, "Body"};
};

}
