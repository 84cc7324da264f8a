#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferContents.h"
#include "Game/LiveOps/FeaturePopupController.h"

namespace Game::LiveOps::BirthdayOffer {

// Loads the pictures, then opens the popup. If the offer ends while they load, the popup does not open.
class BirthdayOfferPopupController : public FeaturePopupController {
public:
    explicit BirthdayOfferPopupController(Engine::Container& services);

    Task<> ShowAsync(std::string placement, std::string editionId, std::function<void()> onOpened);
    void TryClosePopupWithCompletion() override;

    // While the returned object exists, TryClosePopupWithCompletion does not close the popup. The popup uses this when
    // its time is up, because it then closes itself with an animation.
    [[nodiscard]] Engine::DisposableAction NotifyPresenterClosing();

private:
    Task<> Show(std::string placement, std::string editionId, std::function<void()> onOpened);

    const BirthdayOfferRewardProvider& m_rewards = Get<BirthdayOfferRewardProvider>();
    const BirthdayOfferPopupContentBuilder& m_contents = Get<BirthdayOfferPopupContentBuilder>();
    const BirthdayOfferPrefabProvider& m_prefabs = Get<BirthdayOfferPrefabProvider>();

    std::shared_ptr<int> m_loading;  // identifies the request whose pictures are loading
    bool m_isPresenterClosing = false;
    Engine::ServiceTasks m_work;
};

}
