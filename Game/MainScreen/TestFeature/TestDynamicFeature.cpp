#include "Game/MainScreen/TestFeature/TestDynamicFeature.h"

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Modules/FeatureAssets/FeatureAssetCatalog.h"

namespace Game::MainScreen::TestFeature {

using namespace Velmora::Assets;
using Engine::CancellationToken;
using Velmora::Controllers::ControllerBlueprint;

RECORD_MEMBERS(TestDynamicFeatureAsset, "Game.TestFeature.TestDynamicFeatureAsset", prefab, content)
RECORD_MEMBERS(TestSceneDynamicFeatureAsset, "Game.TestFeature.TestSceneDynamicFeatureAsset", scene)

static Task<> Fired(Signal<>& signal, CancellationToken token) {
    TaskSource<> fired;
    const auto subscription = signal.Subscribe([fired]() mutable { fired.SetValue(); });
    co_await fired.Wait(std::move(token));
}

Task<TestDynamicContent> TestStaticFeatureViewController::ViewAsyncFlow(TestStaticFeatureContext context,
                                                                        TestStaticFeatureView& view, WindowsInstanceToken,
                                                                        CancellationToken token) {
    view.SetVariantToLoad(context.variant);
    view.SetLoadStatus(context.loadStatus);
    EventsBinder.Bind(*context.loadStatusChanged, [&view](const std::string& status) { view.SetLoadStatus(status); });
    TaskSource<TestDynamicContent> answer;
    EventsBinder.Bind(view.ClosePressed, [answer]() mutable { answer.SetValue(TestDynamicContent::None); });
    EventsBinder.Bind(view.LoadTemplatePressed, [answer]() mutable { answer.SetValue(TestDynamicContent::Prefab); });
    EventsBinder.Bind(view.LoadScenePressed, [answer]() mutable { answer.SetValue(TestDynamicContent::Scene); });
    EventsBinder.Bind(view.ThrowExceptionPressed, [] {
        throw std::logic_error("[TestStaticFeatureViewController] Test exception from the throw button");
    });
    co_return co_await answer.Wait(token);
}

ControllerBlueprint<TestDynamicPrefabController> TestDynamicPrefabController::Show(const std::string& variant,
                                                                                   MemoryContext memory) {
    const FeatureAssetReference<TestDynamicFeatureAsset> prefab(variant, &TestDynamicFeatureAsset::prefab);
    return ControllerBlueprint<TestDynamicPrefabController>({{std::move(memory), prefab}, variant});
}

Task<ControllerEmptyResult> TestDynamicPrefabController::ViewAsyncFlow(TestDynamicPrefabContext context,
                                                                       TestDynamicFeatureView& view, WindowsInstanceToken,
                                                                       CancellationToken token) {
    view.SetVariantName(context.variant);
    RunInBackground([](AssetsLoaderService& assets, TestDynamicPrefabContext of, TestDynamicFeatureView& shown) -> Task<> {
        const auto loaded = co_await assets.LoadAssetAsync<TestDynamicFeatureAsset>(
            FeatureVariantReference<TestDynamicFeatureAsset>(of.variant), of.memoryContext);
        if (!loaded.IsSuccess()) throw std::runtime_error("the picture of " + of.variant + " cannot be loaded");
        shown.SetImage(loaded.asset->content);
    }(Get<AssetsLoaderService>(), context, view));
    co_await Fired(view.ClosePressed, token);
    co_return {};
}

Task<ControllerEmptyResult> TestDynamicSceneController::GameAsyncFlow(MemoryContext memory, CancellationToken token) {
    const auto& config = Get<Services::Configuration::TestDynamicFeatureConfig>();
    auto& logger = Get<Velmora::Logging::IGlobalLogger>();
    if (config.sceneAssetKey.empty()) {
        logger.Error("[{0}] SceneAssetKey is empty.", "TestDynamicSceneController");
    } else {
        Get<Velmora::FeatureAssets::FeatureAssetCatalog>().TryRegister<TestSceneDynamicFeatureAsset>("default",
                                                                                                     config.sceneAssetKey);
    }
    // The scene is unloaded when this function ends and destroys `sceneMemory`.
    const auto sceneMemory = memory.CreateChildContextSource();
    const auto scene = co_await Get<AssetsLoaderService>().LoadSceneAsync(
        FeatureAssetReference<TestSceneDynamicFeatureAsset>("default", &TestSceneDynamicFeatureAsset::scene),
        SceneMode::Additive, sceneMemory, token);
    token.ThrowIfCancelled();
    if (!scene.IsSuccess()) {
        logger.Error("[{0}] Failed to load scene asset.", "TestDynamicSceneController");
        co_return {};
    }
    auto& view = scene.asset->Add<TestSceneDynamicFeatureView>();
    view.FindControls({&Get<Engine::Templates>(), "classic"});
    EventsBinder.Bind(view.LoadTemplatePressed, [&, token] {
        RunInBackground(StartAndWaitResult(TestDynamicPrefabController::Show(config.prefabVariantName, sceneMemory), token));
    });
    co_await Fired(view.ClosePressed, token);
    co_return {};
}

Task<ControllerEmptyResult> TestDynamicFeatureLaunchController::GameAsyncFlow(MemoryContext memory,
                                                                              CancellationToken token) {
    while (true) {
        co_await Fired(Get<TestDynamicFeatureHandler>().StartRequested, token);
        co_await RunTest(memory, token);
        token.ThrowIfCancelled();
    }
}

Task<> TestDynamicFeatureLaunchController::RunTest(MemoryContext memory, CancellationToken token) {
    const std::string variant = Get<Services::Configuration::TestDynamicFeatureConfig>().prefabVariantName;
    TestStaticFeatureContext context{{memory}, variant, "Downloading"};
    RunInBackground([](AssetsLoaderService& assets, std::string name, auto changed) -> Task<> {
        co_await assets.DownloadAsync(FeatureVariantReference<TestDynamicFeatureAsset>(name));
        changed->Fire("Downloaded");
    }(Get<AssetsLoaderService>(), variant, context.loadStatusChanged));

    const auto choice = co_await StartAndWaitResult(ControllerBlueprint<TestStaticFeatureViewController>(context), token);
    token.ThrowIfCancelled();
    if (choice == TestDynamicContent::Prefab) {
        co_await StartAndWaitResult(TestDynamicPrefabController::Show(variant, memory), token);
    } else if (choice == TestDynamicContent::Scene) {
        co_await StartAndWaitResult(ControllerBlueprint<TestDynamicSceneController>(memory), token);
    }
}

void InstallTestDynamicFeature(Engine::Container& container) {
    Register<TestDynamicFeatureHandler>(container);
    container.Transient<TestDynamicFeatureLaunchController>(
        [](Engine::Container& c) { return std::make_unique<TestDynamicFeatureLaunchController>(c); });
    container.Transient<TestDynamicSceneController>(
        [](Engine::Container& c) { return std::make_unique<TestDynamicSceneController>(c); });
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterControllerPresenter<TestStaticFeatureViewController, TestStaticFeatureView>().WithReference(
        "MainScreen/TestFeature");
    windows.RegisterControllerPresenter<TestDynamicPrefabController, TestDynamicFeatureView>().WithDynamicReferences();
}

}
