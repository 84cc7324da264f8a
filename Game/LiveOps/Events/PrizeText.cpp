#include "Game/LiveOps/Events/PrizeText.h"

#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"

namespace Game::LiveOps::inline Events {

std::string GetPrizeAmount(Engine::Container& services, const Services::Rewards::GameRewardEntry& prize) {
    if (prize.type != Services::Rewards::RewardType::InfiniteLives) return Services::Texts::ToGroupedString(prize.amount);
    return services.Get<Services::Localization::ITimerFormatter>().FormatTime(static_cast<float>(prize.amount), true);
}

std::string GetPrizeText(Engine::Container& services, const std::vector<Services::Rewards::GameRewardEntry>& prizes) {
    if (prizes.empty()) return {};
    const auto& icons = services.Get<Services::Catalogues::ShopContentItemIconProvider>();
    return "<sprite=" + icons.GetIcon(prizes[0].type) + "> " + GetPrizeAmount(services, prizes[0]);
}

}
