#pragma once

#include <map>

#include "Game/OldTown/Windows/PooledViews.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Interface/Ui/Flights/ScatterFly.h"
#include "Game/Services/Interface/Windows/Window.h"

// What flies between the counters at the top and the rows of the old town's windows.
namespace Game::OldTown {

// A star on its way to what it pays for.
class QuestsCostAnimatedObjectView : public Engine::AreaPart {
public:
    RECORD(QuestsCostAnimatedObjectView);
};
class QuestsCostAnimatedObjectsFactory : public UiPooledViewsFactory<QuestsCostAnimatedObjectView> {};

// A reward on its way to where it is kept.
class GalleryRewardAnimatedObjectView : public Engine::AreaPart {
public:
    Engine::Reference<Image> picture;
    RECORD(GalleryRewardAnimatedObjectView);
};
class GalleryRewardsAnimatedObjectsFactory : public UiPooledViewsFactory<GalleryRewardAnimatedObjectView> {};

// Lends one of a pool for a flight, which gives it back.
template <class TPool>
Services::Ui::ScatterFlyToTargetInstanceDto LendTo(TPool& pool) {
    auto& view = pool.Get();
    view.Owner().SetScale(1);
    return {view.Owner(), [&pool, lent = Engine::Handle(view)] { pool.Return(lent); }};
}

// The rewards that fly out of the gallery, with a pool for each kind.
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
