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

enum class RegionExit : uint8_t { Home, NextRegion };

struct RegionHudContext : Velmora::Windows::PresenterControllerContext {
    std::string regionId;                 // the active region if empty
    Engine::Handle<MetaSceneRoot> scene;  // null: no buildings are shown or animated
};

// The screen of a region. Each purchase is saved before its animation starts.
class RegionHudController
    : public Velmora::Windows::PresenterControllerBase<RegionHudController, RegionScreenView, RegionHudContext, RegionExit> {
public:
    explicit RegionHudController(Engine::Container& services) : PresenterControllerBase(services) {}

    static Task<> ClaimPendingRewardsAsync(Engine::Container& services);

private:
    enum class RegionScreenIntentKind : uint8_t { Leave, Purchase, CompleteCity };
    struct RegionScreenIntent {
        RegionScreenIntentKind kind = RegionScreenIntentKind::Leave;
        RegionObjectStep step = {};
    };

    Task<RegionExit> ViewAsyncFlow(RegionHudContext context, RegionScreenView& view,
                                   Velmora::Windows::WindowsInstanceToken window, Engine::CancellationToken token) override;

    // Runs `show`. If the player presses the home button meanwhile, cancels `show` and returns true.
    using Show = Task<> (RegionHudController::*)(Engine::CancellationToken);
    Task<bool> HasLeftDuring(Show show, Engine::CancellationToken token);

    // Null unless the player is still building this region.
    const ActiveRegionState* ActiveRegion() const;
    int32_t Xp() const;
    // Null after the last gift of the region.
    const XpRewardBalance* NextGift(int32_t xp) const;
    int32_t Stars() const;
    // Without a key, returns the name of the region or object `id`. With a key such as "/Finish", returns the region's
    // own text for this key. If it has none, returns the text for all regions.
    std::string TextOf(const std::string& id, const std::string& key = "") const;
    // The scene object at the top of a building. Null if there is no scene or if the scene has no such building.
    const Object* AnchorOf(const std::string& objectId) const;
    const Object& PlaceOf(std::string_view uiToken, const Object& otherwise) const;
    void RenderHeader();
    void RenderOffer();
    Task<RegionScreenIntent> WaitForIntentAsync(Engine::CancellationToken token);

    Task<> PurchaseObjectAsync(RegionObjectStep step, Engine::CancellationToken token);
    Task<> CompleteTheCityAsync(Engine::CancellationToken token);
    Task<> BuildObjectAsync(RegionObjectBuild build, Engine::CancellationToken token);
    // `count` pictures that fly one after another. `onArrived` is called for each.
    struct Stream {
        std::string picture;
        Engine::Vector2 from, to;
        int32_t count = 1;
        std::function<void()> onArrived = {};
    };
    Task<> FlyAsync(Stream stream, Engine::CancellationToken token);
    Task<> PlayXpPopupAsync(const Object* target, int32_t xp, Engine::CancellationToken token);

    // Lets evening fall over a completed region. Then shows its rewards, and a picture of the next region.
    Task<> CelebrateAsync(Engine::CancellationToken token);
    RegionFinaleView& ShowFinale(const std::vector<RewardGrant>& rewards, std::vector<Object*>& pictures);
    // Claims the due rewards of all regions, and exchanges stars for coins if the town is finished.
    Task<> ReceiveRewardsAsync(Engine::CancellationToken token);
    std::vector<RewardGrant> ClaimDueRewards();
    Task<> FlyRewardsHomeAsync(std::vector<RewardGrant> rewards, std::vector<Object*> from, Engine::CancellationToken token);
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
    int32_t m_xpBeforeBuilding = 0;
};

}
