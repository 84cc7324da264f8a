#pragma once

#include "Game/Services/Interface/Widgets/WidgetColumn.h"
#include "Modules/Memory/MemoryContext.h"

namespace Game::Services::Widgets {

// The buttons of features on both sides of the main screen, which is one of the menu's tabs. `MenuHook` calls
// `Initialize` before the menu opens, and `Teardown` before it closes. The main screen calls `Attach` and `Detach` each
// time it opens and closes.
class MainWidgetsOrchestrator : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void Initialize();
    void Teardown();
    Engine::Task<> PreloadAssetsAsync(Velmora::Memory::MemoryContext memory);

    void Attach(Engine::Object& left, Engine::Object& right);
    void Detach();

    // Null before `Initialize` and after `Teardown`.
    WidgetColumn* Column(WidgetKind kind) const { return (kind == WidgetKind::Offer ? m_offers : m_events).get(); }

    void RefreshAll();
    // Lets the buttons show their old progress, without the new rewards. `RefreshAll` shows the new progress
    // afterwards.
    void SetLastStateAll();

    // Returns all buttons, sorted by row.
    std::vector<FeatureWidgetViewBase*> GetRewardReceiversInScreenOrder() const;

    // Plays the animations of rewards that fly to their buttons, one after another. `staggerSeconds` is the pause after
    // each animation.
    Engine::Task<> PlayAsync(std::vector<RewardsBuffer::RewardEntry> rewards, Engine::Object& tokensRoot,
                             double staggerSeconds = 0.3);

private:
    FeatureWidgetResolveContext BuildContext(const std::string& featureId, const std::any& payload,
                                             Engine::Object& tokensRoot) const;

    std::unique_ptr<WidgetColumn> m_offers;
    std::unique_ptr<WidgetColumn> m_events;
};

}
