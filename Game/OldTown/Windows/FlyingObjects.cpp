/*
 * Lends out flying objects that carry the picture of a reward. Initialize stores where they come
 * from, and GetAnimatingInstance creates one factory per reward type on first use.
 */
#include "Game/OldTown/Windows/FlyingObjects.h"

namespace Game::OldTown {

RECORD_MEMBERS(QuestsCostAnimatedObjectView, "QuestsCostAnimatedObject")
RECORD_MEMBERS(GalleryRewardAnimatedObjectView, "GalleryRewardAnimatedObject", picture)

void GalleryRewardsAnimatedObjectsFactoriesProvider::Initialize(Engine::Templates& templates, std::string address,
                                                                Object& parent) {
    // Existing factories were set up with the previous templates, address and parent, so they are
    // dropped.
    m_factories.clear();
    m_templates = &templates;
    m_address = std::move(address);
    m_parent = parent;
}

Services::Ui::ScatterFlyToTargetInstanceDto GalleryRewardsAnimatedObjectsFactoriesProvider::GetAnimatingInstance(
    Services::Rewards::RewardType type, const std::string& picture) {
    const auto [factory, isNew] = m_factories.try_emplace(type);
    if (isNew) factory->second.Initialize(*m_templates, m_address, *m_parent, Services::Ui::GlobalSorting::FlyingItem);
    auto instance = LendTo(factory->second);
    // Set on every loan, because one factory serves all pictures of its type.
    instance.token->Get<GalleryRewardAnimatedObjectView>()->picture->SetSprite(picture);
    return instance;
}

}
