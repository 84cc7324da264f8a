#include "Game/LiveOps/LavaQuest/Windows/LavaQuestRewardScreen.h"

#include "Engine/Events/DisposableAction.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Game/LiveOps/Events/PrizeText.h"
#include "Game/RewardFlights/Landing.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::LavaQuest {

using Velmora::Input::VibrationType;

void LavaQuestRewardScreenView::ShowBots(const std::vector<std::string>& botIcons, const std::string& playerIcon) {
    constexpr size_t InRow = 4;
    const auto add = [&](Object& row, const std::string& icon) {
        Add<BaseView>(row, "LiveOps/LavaQuest/Participant", {{"icon", icon}});
    };
    m_secondRow->SetActive(botIcons.size() > InRow);
    for (size_t i = 0; i <= botIcons.size(); ++i) {
        if (i == std::min(botIcons.size(), InRow) / 2) {
            Add<BaseView>(*m_firstRow, "LiveOps/LavaQuest/Participant",
                          {{"icon", playerIcon},
                           {"plate", "lava-face-gold"},
                           {"size", "176"},
                           {"name", "LavaQuest/You"},
                           {"isNamed", "true"}});
        }
        if (i < botIcons.size()) add(i < InRow ? *m_firstRow : *m_secondRow, botIcons[i]);
    }
}

void LavaQuestRewardScreenView::SetDescription(int32_t participants, const std::string& prize) {
    if (participants > 1) {
        m_description->SetTextByKey("LavaQuest/RewardsShareDescription", {std::to_string(participants), prize});
    } else {
        m_description->SetTextByKey("LavaQuest/RewardsForPlayer");
    }
}

Task<> LavaQuestRewardScreenView::OpenChestAsync() {
    m_tapHint->SetActive(false);
    co_await Owner().Get<Engine::Animator>()->PlayToEnd("unlock");
    m_chest->SetActive(false);
}

void LavaQuestRewardScreenPresenter::Initialize() {
    const auto icons = m_quest.GetCurrentBotIcons();
    View().ShowBots(icons, m_quest.GetPlayerIcon());
    View().SetDescription(static_cast<int32_t>(icons.size()) + 1, GetPrizeText(Services(), m_quest.GetRewards()));
    On(View().TapPressed, [this] { return OnTapPressed(); });
}

Task<> LavaQuestRewardScreenPresenter::OnTapPressed() {
    if (std::exchange(m_isOpen, true)) co_return;
    auto rewards = m_quest.CollectReward("lava_quest_reward", LavaQuestService::Coins::WhenLanded);
    Get<Velmora::Input::IVibrationService>().Play(VibrationType::HeavyImpact);
    try {
        co_await ShowRewardsAsync(std::move(rewards));
    } catch (const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error(error, "[LavaQuestRewardScreen] The prize could not be shown");
    }
    co_await Get<Engine::Frame>().Seconds(0.15);
    Payload().closeCompletionSource.SetValue();
}

Task<> LavaQuestRewardScreenPresenter::ShowRewardsAsync(std::vector<GameRewardEntry> rewards) {
    // Credits the rewards even if their flight is cut short.
    const Engine::DisposableAction landed([&services = Services()] {
        RewardFlights::CreditCoins(services);
        RewardFlights::CreditInfiniteLives(services);
    });
    co_await View().OpenChestAsync();
    auto& show = Get<RewardFlights::Bought::RewardsShow>();
    const auto items = co_await show.PrepareAsync(View(), std::move(rewards), std::string(m_quest.Id()));
    co_await View().PlayAppearAsync();
    co_await Get<Engine::Frame>().Seconds(0.4);
    co_await show.FlyAsync(View(), items, 0,
                           [this] { Get<Velmora::Input::IVibrationService>().Play(VibrationType::LightImpact); });
}

}
