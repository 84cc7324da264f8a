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

// The chain of gifts as configuration and the save have it: which there are, what is in them, and which one comes next. A gift
// that would bring nothing is no part of the chain.
class EndlessTreasureRewardProvider : public Services::Purchases::IPackContentSearcher, FeaturePart {
public:
    explicit EndlessTreasureRewardProvider(Engine::Container& services) : FeaturePart(services) {}

    // Null if nothing is configured. The events take turns, one each period.
    const EndlessTreasureEventConfig* ActiveEvent() const;
    int32_t NextEventIndex() const;
    bool HasEvents() const;

    bool IsCompleted() const { return Treasure().currentStepIndex >= StepCount(); }
    int32_t StepCount() const { return static_cast<int32_t>(EffectiveSteps().size()); }
    // Null beyond the ends.
    const TreasureAwardConfig* GetStepConfig(int32_t index) const;
    const TreasureAwardConfig* GetCurrentStepConfig() const { return GetStepConfig(Treasure().currentStepIndex); }
    // What a step brings: one of each kind, and as many kinds as the layout has room for.
    std::vector<GameRewardEntry> GetEffectiveStepRewards(const TreasureAwardConfig& step) const;
    // For which the bar fills now. Null after the last one.
    const ResourceAwardConfig* GetCurrentResourceAward() const;

    EndlessTreasureScreenType EffectiveScreenType() const;
    // Until the game ends, for testers.
    void SetScreenTypeOverride(EndlessTreasureScreenType type) { m_screenTypeOverride = type; }

    // The step that sells this product, by its short name: the next one, or else the one that was claimed last, or the first.
    const TreasureAwardConfig* FindPaidAward(std::string_view productId) const;
    // The same in all chains, for orders from an earlier period.
    const TreasureAwardConfig* FindPaidAwardOfAnyEvent(std::string_view productId) const;

    // Moves on in the save: the next step is the current one, and the bar has its tokens.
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
