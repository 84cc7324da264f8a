#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Windows/PresenterControllerBase.h"

// Lets developers test downloads: shows a window, a picture and a scene that the game has downloaded.
namespace Game::MainScreen::TestFeature {

using Velmora::Controllers::ControllerEmptyResult;
using Velmora::Memory::MemoryContext;
using Velmora::Windows::PresenterControllerBase;
using Velmora::Windows::PresenterControllerContext;
using Velmora::Windows::WindowsInstanceToken;

struct TestDynamicFeatureAsset {
    std::string prefab;   // the template of a window
    std::string content;  // a picture
    RECORD(TestDynamicFeatureAsset);
};
struct TestSceneDynamicFeatureAsset {
    Velmora::FeatureAssets::SceneReference scene;
    RECORD(TestSceneDynamicFeatureAsset);
};

// Fire `StartRequested` to start the test. During a level, this has no effect.
struct TestDynamicFeatureHandler {
    Signal<> StartRequested;
};

enum class TestDynamicContent : int32_t { None, Prefab, Scene };

// The first window of the test. It is shipped with the game, so it needs no download.
struct TestStaticFeatureContext : PresenterControllerContext {
    std::string variant;
    std::string loadStatus;
    std::shared_ptr<Signal<const std::string&>> loadStatusChanged = std::make_shared<Signal<const std::string&>>();
};

struct TestStaticFeatureView : GameAnimatedWindowView {
    Signal<> ClosePressed, LoadTemplatePressed, LoadScenePressed, ThrowExceptionPressed;
    void SetLoadStatus(const std::string& status) { m_status->SetText(status); }
    void SetVariantToLoad(const std::string& variant) { m_variant->SetText(variant); }

private:
    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_loadTemplate{this, "LoadTemplate", LoadTemplatePressed};
    Control<Button> m_loadScene{this, "LoadScene", LoadScenePressed};
    Control<Button> m_throw{this, "Throw", ThrowExceptionPressed};
    Control<Label> m_status{this, "Status"};
    Control<Label> m_variant{this, "Variant"};
};

class TestStaticFeatureViewController
    : public PresenterControllerBase<TestStaticFeatureViewController, TestStaticFeatureView, TestStaticFeatureContext,
                                     TestDynamicContent> {
    using PresenterControllerBase::PresenterControllerBase;
    Task<TestDynamicContent> ViewAsyncFlow(TestStaticFeatureContext context, TestStaticFeatureView& view,
                                           WindowsInstanceToken window, Engine::CancellationToken token) override;

public:
    explicit TestStaticFeatureViewController(Engine::Container& services) : PresenterControllerBase(services) {}
};

struct TestDynamicPrefabContext : PresenterControllerContext {
    std::string variant;
};

struct TestDynamicFeatureView : GameAnimatedWindowView {
    Signal<> ClosePressed;
    void SetImage(const std::string& sprite) { m_image->SetSprite(sprite); }
    void SetVariantName(const std::string& name) { m_variant->SetText(name); }

private:
    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Image> m_image{this, "Content"};
    Control<Label> m_variant{this, "Variant"};
};

class TestDynamicPrefabController
    : public PresenterControllerBase<TestDynamicPrefabController, TestDynamicFeatureView, TestDynamicPrefabContext> {
public:
    explicit TestDynamicPrefabController(Engine::Container& services) : PresenterControllerBase(services) {}
    static Velmora::Controllers::ControllerBlueprint<TestDynamicPrefabController> Show(const std::string& variant,
                                                                                       MemoryContext memory);

private:
    Task<ControllerEmptyResult> ViewAsyncFlow(TestDynamicPrefabContext context, TestDynamicFeatureView& view,
                                              WindowsInstanceToken window, Engine::CancellationToken token) override;
};

struct TestSceneDynamicFeatureView : BaseView {
    Signal<> LoadTemplatePressed, ClosePressed;

private:
    Control<Button> m_loadTemplate{this, "LoadTemplate", LoadTemplatePressed};
    Control<Button> m_close{this, "Close", ClosePressed};
};

class TestDynamicSceneController : public Velmora::Controllers::GameControllerBase<MemoryContext>, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

private:
    Task<ControllerEmptyResult> GameAsyncFlow(MemoryContext memory, Engine::CancellationToken token) override;
};

class TestDynamicFeatureLaunchController : public Velmora::Controllers::GameControllerBase<MemoryContext>,
                                           Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

private:
    Task<ControllerEmptyResult> GameAsyncFlow(MemoryContext memory, Engine::CancellationToken token) override;
    Task<> RunTest(MemoryContext memory, Engine::CancellationToken token);
};

void InstallTestDynamicFeature(Engine::Container& container);

}
