#pragma once

#include "Game/Services/Interface/Widgets/WidgetColumn.h"
#include "Modules/Memory/MemoryContext.h"

namespace Game::Services::Widgets {

// The buttons of features at both sides of the main screen. The state of the menu calls `Initialize` and `Teardown`, its
// screen `Attach` and `Detach` each time that it comes and goes.
class MainWidgetsOrchestrator : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void Initialize();
    void Teardown();
    // Reads all templates that may be needed, so that no button is late.
    Engine::Task<> PreloadAssetsAsync(Velmora::Memory::MemoryContext memory);

    void Attach(Engine::Object& left, Engine::Object& right);
    void Detach();

    // Null before `Initialize`.
    WidgetColumn* Column(WidgetKind kind) const { return (kind == WidgetKind::Offer ? m_offers : m_events).get(); }

    // Has every feature say anew how its button looks: now, or when all rewards have arrived.
    void RefreshAll();
    void SetLastStateAll();

    // Row by row, the left one first.
    std::vector<FeatureWidgetViewBase*> GetRewardReceiversInScreenOrder() const;

    // Has rewards fly into the buttons that they belong to, one after the other, with a short pause after each.
    Engine::Task<> PlayAsync(std::vector<RewardsBuffer::RewardEntry> rewards, Engine::Object& tokensRoot,
                             double staggerSeconds = 0.3);

private:
    FeatureWidgetResolveContext BuildContext(const std::string& featureId, const std::any& payload,
                                             Engine::Object& tokensRoot) const;

    std::unique_ptr<WidgetColumn> m_offers;
    std::unique_ptr<WidgetColumn> m_events;
};

}
