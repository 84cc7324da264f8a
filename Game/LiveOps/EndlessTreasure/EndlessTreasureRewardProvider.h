#pragma once

#include "Game/LiveOps/EndlessTreasure/EndlessTreasurePopupState.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"
#include "Game/Services/Foundation/Saves/Records/DailyRewards.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::LiveOps::EndlessTreasure {

using Configuration::EndlessTreasureEventConfig;
using Configuration::ResourceAwardConfig;
using Configuration::TreasureAwardConfig;
using Services::Rewards::GameRewardEntry;

EndlessTreasureStepKind ParseStepKind(std::string_view type);
EndlessTreasureScreenType ParseScreenType(std::string_view type);

// The steps of the current chain and their rewards, from the configuration and the save. Steps without rewards are
// skipped.
class EndlessTreasureRewardProvider : public Services::Purchases::IPackContentSearcher, FeaturePart {
public:
    explicit EndlessTreasureRewardProvider(Engine::Container& services) : FeaturePart(services) {}

    // The current chain. The configuration calls each chain an event. The chains take turns, one in each period. Null
    // if there are none.
    const EndlessTreasureEventConfig* ActiveEvent() const;
    int32_t NextEventIndex() const;
    bool HasEvents() const;

    bool IsCompleted() const { return Treasure().currentStepIndex >= StepCount(); }
    int32_t StepCount() const { return static_cast<int32_t>(EffectiveSteps().size()); }
    // Null if there is no such step.
    const TreasureAwardConfig* GetStepConfig(int32_t index) const;
    const TreasureAwardConfig* GetCurrentStepConfig() const { return GetStepConfig(Treasure().currentStepIndex); }
    // Only the first reward of each type counts, and only as many as the layout has room for.
    std::vector<GameRewardEntry> GetEffectiveStepRewards(const TreasureAwardConfig& step) const;
    // The gift for which the bar fills now. Null after the last one.
    const ResourceAwardConfig* GetCurrentResourceAward() const;

    EndlessTreasureScreenType EffectiveScreenType() const;
    // For testers. Applies until the game is closed.
    void SetScreenTypeOverride(EndlessTreasureScreenType type) { m_screenTypeOverride = type; }

    // The step that sells the product with this short id, or null. If there are several, returns the current step, or
    // else the one that was claimed last, or else the first one.
    const TreasureAwardConfig* FindPaidAward(std::string_view productId) const;
    // Like FindPaidAward, but searches all chains. For orders from an earlier period.
    const TreasureAwardConfig* FindPaidAwardOfAnyEvent(std::string_view productId) const;

    // Makes the next step the current one, and adds the gems of `step` to the bar. The caller must save.
    void AdvanceCurrentStep(const TreasureAwardConfig& step);

    bool IsValidFor(std::string_view packId) const override { return FindPaidAward(packId); }
    std::vector<GameRewardEntry> GetPackContent(std::string_view packId,
                                                Services::Purchases::ContentId contentId = {}) const override;

private:
    Saves::EndlessTreasureData& Treasure() const { return Data<Saves::EndlessTreasureData>(); }
    std::vector<const TreasureAwardConfig*> EffectiveSteps() const;

    const Configuration::EndlessTreasureConfig& m_config = Get<Configuration::EndlessTreasureConfig>();
    std::optional<EndlessTreasureScreenType> m_screenTypeOverride;
};

}
