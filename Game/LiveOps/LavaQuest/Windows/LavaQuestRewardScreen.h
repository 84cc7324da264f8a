#pragma once

#include "Game/LiveOps/LavaQuest/LavaQuestService.h"
#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::LiveOps::LavaQuest {

struct ILavaQuestRewardScreenView : RewardFlights::Bought::IRewardsStage {
    Signal<> TapPressed;
    virtual void ShowBots(const std::vector<std::string>& botIcons, const std::string& playerIcon) = 0;
    virtual void SetDescription(int32_t participants, const std::string& prize) = 0;
    virtual Task<> OpenChestAsync() = 0;
};

class LavaQuestRewardScreenView
    : public RewardFlights::Bought::RewardsStageView<GameAnimatedWindowView, ILavaQuestRewardScreenView> {
    void ShowBots(const std::vector<std::string>& botIcons, const std::string& playerIcon) override;
    void SetDescription(int32_t participants, const std::string& prize) override;
    Task<> OpenChestAsync() override;

    Control<Button> m_tapCatcher{this, "TapCatcher", TapPressed, Blocked::DuringShow};
    Control<Object> m_tapHint{this, "TapHint"};
    Control<Object> m_chest{this, "Chest"};
    Control<Object> m_firstRow{this, "FirstRow"};
    Control<Object> m_secondRow{this, "SecondRow"};
    Control<Label> m_description{this, "Description"};
};

class LavaQuestRewardScreenPresenter : public Presenter<ILavaQuestRewardScreenView, LavaQuestRewardScreenPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override;

private:
    Task<> OnTapPressed();
    Task<> ShowRewardsAsync(std::vector<GameRewardEntry> rewards);

    LavaQuestService& m_quest = Get();
    bool m_isOpen = false;
};

}
