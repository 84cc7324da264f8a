#pragma once

#include <map>

#include "Game/OldTown/Windows/PooledViews.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Interface/Ui/Flights/ScatterFly.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::OldTown {

// A star that flies from its counter to the row of the building that the player buys.
class QuestsCostAnimatedObjectView : public Engine::AreaPart {
public:
    RECORD(QuestsCostAnimatedObjectView);
};
class QuestsCostAnimatedObjectsFactory : public UiPooledViewsFactory<QuestsCostAnimatedObjectView> {};

// A reward that flies to its counter, or to the home button if it has no counter.
class GalleryRewardAnimatedObjectView : public Engine::AreaPart {
public:
    Engine::Reference<Image> picture;
    RECORD(GalleryRewardAnimatedObjectView);
};
class GalleryRewardsAnimatedObjectsFactory : public UiPooledViewsFactory<GalleryRewardAnimatedObjectView> {};

// Takes an object from the pool for a flight. When the object has landed, it goes back to the pool.
template <class TPool>
Services::Ui::ScatterFlyToTargetInstanceDto LendTo(TPool& pool) {
    auto& view = pool.Get();
    view.Owner().SetScale(1);
    return {view.Owner(), [&pool, lent = Engine::Handle(view)] { pool.Return(lent); }};
}

// The pools for rewards that fly out of the old town's gallery window, one for each type of reward.
class GalleryRewardsAnimatedObjectsFactoriesProvider {
public:
    void Initialize(Engine::Templates& templates, std::string address, Object& parent);
    Services::Ui::ScatterFlyToTargetInstanceDto GetAnimatingInstance(Services::Rewards::RewardType type,
                                                                     const std::string& picture);

private:
    Engine::Templates* m_templates = nullptr;
    std::string m_address;
    Engine::Handle<Object> m_parent;
    std::map<Services::Rewards::RewardType, GalleryRewardsAnimatedObjectsFactory> m_factories;
};

}
