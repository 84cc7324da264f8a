#pragma once

#include <optional>

#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Town/MetaService.h"
#include "Game/Town/MetaStore.h"
#include "Game/Town/Region/RegionScene.h"
#include "Game/Town/Region/RegionScreenView.h"
#include "Game/Town/Rules/RegionSteps.h"
#include "Modules/Windows/PresenterControllerBase.h"

namespace Game::Town {

// How somebody has left a region.
enum class RegionExit : uint8_t { Home, NextRegion };

struct RegionHudContext : Velmora::Windows::PresenterControllerContext {
    std::string regionId;                 // the active one unless said
    Engine::Handle<MetaSceneRoot> scene;  // without one, nothing is seen growing
};

// The screen of a region: the player buys one thing after another and sees it grow. Everything is bought, and safe, before it
// is seen.
class RegionHudController
    : public Velmora::Windows::PresenterControllerBase<RegionHudController, RegionScreenView, RegionHudContext, RegionExit> {
public:
    explicit RegionHudController(Engine::Container& services) : PresenterControllerBase(services) {}

    // Gives the player what was won here, and has the counters count it.
    static Task<> ClaimPendingAsync(Engine::Container& services);

private:
    enum class RegionScreenIntentKind : uint8_t { Leave, Purchase, CompleteCity };
    struct RegionScreenIntent {
        RegionScreenIntentKind kind = RegionScreenIntentKind::Leave;
        RegionObjectStep step = {};
    };

    Task<RegionExit> ViewAsyncFlow(RegionHudContext context, RegionScreenView& view,
                                   Velmora::Windows::WindowsInstanceToken window, Engine::CancellationToken token) override;

    // Null once the region is finished.
    const ActiveRegionState* ActiveRegion() const;
    int32_t Stars() const;
    // What texts say of a region or an object, such as its "/Finish"; its name is that without a key.
    std::string TextOf(const std::string& id, const std::string& key = "") const;
    // Null without a scene.
    const Object* AnchorOf(const std::string& objectId) const;
    const Object& PlaceOf(std::string_view uiToken, const Object& otherwise) const;
    void RenderHeader();
    void RenderOffer();
    // The first thing that the player does.
    Task<RegionScreenIntent> WaitForIntentAsync(Engine::CancellationToken token);

    Task<> PurchaseObjectAsync(RegionObjectStep step, Engine::CancellationToken token);
    // All that is left at once.
    Task<> CompleteTheCityAsync(Engine::CancellationToken token);
    Task<> BuildObjectAsync(RegionObjectBuild build, Engine::CancellationToken token);
    // So many pictures, one after another. `onArrived` is called for each.
    struct Stream {
        std::string picture;
        Engine::Vector2 from, to;
        int32_t count = 1;
        std::function<void()> onArrived = {};
    };
    Task<> FlyAsync(Stream stream, Engine::CancellationToken token);
    Task<> PlayXpPopupAsync(const Object* target, int32_t xp, Engine::CancellationToken token);

    // Evening falls over a finished region, and the player sees what it has brought and where the way leads.
    Task<> CelebrateAsync(Engine::CancellationToken token);
    RegionFinaleView& ShowFinale(const std::vector<RewardGrant>& rewards, std::vector<Object*>& pictures);
    // What is due of any region flies to where it belongs.
    Task<> ReceiveRewardsAsync(Engine::CancellationToken token);
    std::vector<RewardGrant> ClaimDueRewards();
    Task<> BringHomeAsync(std::vector<RewardGrant> rewards, std::vector<Object*> from, Engine::CancellationToken token);
    std::string IconOf(const RewardGrant& reward) const;
    std::string AmountOf(const RewardGrant& reward) const;

    IMetaService& m_service = Get();
    IMetaStore& m_store = Get();
    Services::Audio::AudioSourceManager& m_audio = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    RegionScreenView* m_view = nullptr;
    Engine::Handle<MetaSceneRoot> m_scene;
    const RegionBalance* m_balance = nullptr;
    bool m_isEvening = false;
};

}
