#include "Game/Town/Region/RegionController.h"

#include "Engine/Application/Application.h"
#include "Engine/Interface/Canvas.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Town/MetaFlowRequests.h"
#include "Modules/FeatureAssets/FeatureAssetCatalog.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Town {

using Engine::CancellationToken;
using namespace Velmora::Assets;

Task<RegionExit> RegionController::GameAsyncFlow(RegionContext context, CancellationToken flowToken) {
    m_memory = context.memoryContext.CreateChildContextSource();
    MetaSceneRoot& scene = *co_await LoadSceneAsync(context.regionId, flowToken);
    if (Get<Services::Configuration::IUiVariantConfig>().UseNewUI()) scene.ShowDusk();
    if (const auto& active = Get<IMetaStore>().State().active; active && active->regionId == context.regionId) {
        const RegionBalance* balance = Get<MetaConfigStore>().Balance().Find(context.regionId);
        for (const ObjectState& object : active->objects) {
            RegionObject* view = scene.Find(object.objectId);
            const ObjectBalance* steps = balance ? balance->Find(object.objectId) : nullptr;
            if (view && steps) view->ShowStep(object.purchasedSteps, steps->StepsCount());
        }
    }
    co_await ShowSceneAsync();
    // Waits while a popup is open, because the screen of the region would hide it.
    const auto& windows = Get<Velmora::Windows::WindowsService>();
    co_await Get<Engine::Frame>().Until([&] { return flowToken.IsCancelled() || !windows.IsPopupOpen(); });

    auto& logger = Get<Velmora::Logging::IGlobalLogger>();
    logger.Debug("{0} region scene ready: {1}", LogTag, context.regionId);
    RegionHudContext screen;
    screen.memoryContext = m_memory;
    screen.regionId = context.regionId;
    screen.scene = scene;
    auto visit =
        StartAndWaitResult(Velmora::Controllers::ControllerBlueprint<RegionHudController>(std::move(screen)), flowToken);
    co_await visit.Settled();
    // Keeps the region visible until the next page has covered it.
    if (flowToken.IsCancelled()) co_await Get<Engine::Frame>().Seconds(0.15);
    const RegionExit exit = visit.Take();
    logger.Debug("{0} region closed: {1}", LogTag, context.regionId);
    co_return exit;
}

Task<MetaSceneRoot*> RegionController::LoadSceneAsync(const std::string& regionId, CancellationToken token) {
    const RegionAssetConfig* config = Get<MetaConfigStore>().FindAssets(regionId);
    if (!config) throw std::logic_error("[Meta] region has no asset config: " + regionId);
    AssetReference reference = AddressableAssetReference(config->sceneAssetKey);
    if (config->assetType == RegionAssetType::FeatureAsset) {
        Get<Velmora::FeatureAssets::FeatureAssetCatalog>().TryRegister<RegionSceneAsset>(regionId, config->sceneAssetKey);
        reference = FeatureAssetReference<RegionSceneAsset>(regionId, &RegionSceneAsset::scene);
    }
    const auto loaded =
        co_await Get<AssetsLoaderService>().LoadSceneAsync(std::move(reference), SceneMode::Additive, m_memory, token);
    token.ThrowIfCancelled();
    if (!loaded.IsSuccess()) throw std::runtime_error("[Meta] region scene load failed: " + regionId);
    auto* scene = loaded.asset->Get<MetaSceneRoot>();
    if (!scene) throw std::runtime_error("[Meta] region scene has no MetaSceneRoot: " + regionId);
    m_scene = *scene;
    co_return scene;
}

// The pictures of the scene are loaded while it is hidden behind the sky.
Task<> RegionController::ShowSceneAsync() {
    constexpr int32_t BehindSky = -30, BeforeSky = -10;  // see Town/Sky
    const auto stand = [this](int32_t order) {
        if (m_scene) m_scene->Owner().Get<Engine::Canvas>()->order = order;
    };
    stand(BehindSky);
    m_scene->SetVisible(true);
    co_await Get<Engine::Application>().Prepared();
    stand(BeforeSky);
    Get<MetaFlowRequests>().RegionShown.Fire();
    constexpr double PageFadeSeconds = 0.2;
    co_await Get<Engine::Frame>().Seconds(PageFadeSeconds);
}

void RegionController::OnStop() {
    if (m_scene) m_scene->SetVisible(false);
    m_memory.Release();
}

}
