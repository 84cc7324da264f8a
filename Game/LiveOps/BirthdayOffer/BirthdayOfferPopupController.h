#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferContents.h"
#include "Game/LiveOps/FeaturePopupController.h"

namespace Game::LiveOps::BirthdayOffer {

// Opens the popup when its pictures are there. If the offer ends meanwhile, it does not open at all.
class BirthdayOfferPopupController : public FeaturePopupController {
public:
    explicit BirthdayOfferPopupController(Engine::Container& services);

    Task<> ShowAsync(std::string placement, std::string editionId, std::function<void()> onOpened);
    void TryClosePopupWithCompletion() override;

    // While this is kept, the popup goes by itself: it says that the time is up.
    [[nodiscard]] Engine::DisposableAction NotifyPresenterClosing();

private:
    Task<> Show(std::string placement, std::string editionId, std::function<void()> onOpened);

    const BirthdayOfferRewardProvider& m_rewards = Get<BirthdayOfferRewardProvider>();
    const BirthdayOfferPopupContentBuilder& m_contents = Get<BirthdayOfferPopupContentBuilder>();
    const BirthdayOfferPrefabProvider& m_prefabs = Get<BirthdayOfferPrefabProvider>();

    std::shared_ptr<int> m_loading;  // the popup whose pictures are on their way
    bool m_isPresenterClosing = false;
    Engine::ServiceTasks m_work;
};

}
