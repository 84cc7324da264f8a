#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"

#include "Engine/Frame/Frame.h"
#include "Game/Services/Content/Catalogues/WidgetPrefabCatalogProvider.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"

namespace Game::Services::Widgets {

using Engine::Task;

void MainWidgetsOrchestrator::Initialize() {
    m_offers = std::make_unique<WidgetColumn>(Services(), WidgetKind::Offer);
    m_events = std::make_unique<WidgetColumn>(Services(), WidgetKind::Event);
}

void MainWidgetsOrchestrator::Teardown() {
    Detach();
    m_offers.reset();
    m_events.reset();
}

Task<> MainWidgetsOrchestrator::PreloadAssetsAsync(Velmora::Memory::MemoryContext memory) {
    using Catalogues::WidgetPrefabCatalogProvider;
    auto& catalog = Get<WidgetPrefabCatalogProvider>();
    const bool useNewUi = Get<Configuration::IUiVariantConfig>().UseNewUI();
    for (const auto& widget : Get<Configuration::MainWidgetsConfig>().widgets) {
        try {
            co_await catalog.LoadPrefabAssetAsync(widget.id, useNewUi, memory);
            co_await catalog.LoadPrefabAssetAsync(WidgetPrefabCatalogProvider::GetAlternativeFeatureId(widget.id), useNewUi,
                                                  memory);
        } catch (const std::exception& error) {
            Get<Velmora::Logging::IGlobalLogger>().Error(error, "[Widgets] Failed to preload widget prefab '{0}'",
                                                         widget.id);
        }
    }
}

void MainWidgetsOrchestrator::Attach(Engine::Object& left, Engine::Object& right) {
    if (!m_offers) Initialize();
    m_offers->Attach(left);
    m_events->Attach(right);
}

void MainWidgetsOrchestrator::Detach() {
    if (!m_offers) return;
    m_offers->Detach();
    m_events->Detach();
}

void MainWidgetsOrchestrator::RefreshAll() {
    for (auto* widget : Services().All<IMainWidgetRefreshable>()) widget->RefreshWidget();
}

void MainWidgetsOrchestrator::SetLastStateAll() {
    for (auto* widget : Services().All<IMainWidgetStatePublisher>()) widget->SetLastState();
}

std::vector<FeatureWidgetViewBase*> MainWidgetsOrchestrator::GetRewardReceiversInScreenOrder() const {
    if (!m_offers) return {};
    const auto left = m_offers->Views();
    const auto right = m_events->Views();
    std::vector<FeatureWidgetViewBase*> receivers;
    for (size_t row = 0; row < std::max(left.size(), right.size()); ++row) {
        if (row < left.size()) receivers.push_back(left[row]);
        if (row < right.size()) receivers.push_back(right[row]);
    }
    return receivers;
}

Task<> MainWidgetsOrchestrator::PlayAsync(std::vector<RewardsBuffer::RewardEntry> rewards, Engine::Object& tokensRoot,
                                          double staggerSeconds) {
    // Prepare all animations first. Their data depends on the states of the buttons, and an animation may change these
    // states.
    std::vector<std::pair<Engine::Handle<FeatureWidgetViewBase>, std::any>> queue;
    for (auto* view : GetRewardReceiversInScreenOrder()) {
        const auto* state = Get<WidgetStateWatcher>().TryGet(view->featureId);
        auto* handler = FindForFeature<IFeatureWidgetMainFlowHandler>(Services(), view->featureId);
        if (!state || !handler) continue;
        if (std::any payload = handler->TryBuild(*state, rewards); payload.has_value()) {
            queue.emplace_back(view, std::move(payload));
        }
    }
    const Engine::Handle root(tokensRoot);
    for (const auto& [view, payload] : queue) {
        if (!view || !root) continue;
        co_await view->ResolveMainFlowAsync(payload, BuildContext(view->featureId, payload, *root));
        if (staggerSeconds > 0) co_await Get<Engine::Frame>().Seconds(staggerSeconds, {}, Engine::TimeKind::Unscaled);
    }
}

FeatureWidgetResolveContext MainWidgetsOrchestrator::BuildContext(const std::string& featureId, const std::any& payload,
                                                                  Engine::Object& tokensRoot) const {
    using View = FeatureWidgetViewBase;
    FeatureWidgetResolveContext context{.tokensRoot = &tokensRoot};
    auto* process = FindForFeature<IFeatureWidgetAnimationCallbackProcess>(Services(), featureId);
    if (!process) return context;
    context.onResolveStarted = [=](View& view) { process->ProcessStart(view, payload); };
    context.onTokenArrived = [=](View& view, int32_t index, int32_t count) {
        process->ProcessTokenUpdate(view, index, count);
    };
    context.onTokenFinished = [=](View& view) { process->ProcessTokenFinished(view, payload); };
    context.onResolveProgress01 = [=](View& view, float progress) { process->ProcessProgress(view, progress, payload); };
    context.onResolveFinished = [=](View& view) { process->ProcessFinish(view, payload); };
    return context;
}

}
