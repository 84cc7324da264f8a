#include "Game/Services/Trade/Purchases/Contents/PackContentProvider.h"

#include <algorithm>

#include "Game/Services/Content/Catalogues/Products.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Services::Purchases::inline Contents {

using Engine::Container;
using Rewards::GameRewardEntry;

void PackContentProviderService::Initialize() {
    for (auto* searcher : Services().All<IPackContentSearcher>()) searcher->Initialize();
}

std::vector<GameRewardEntry> PackContentProviderService::GetPackContent(std::string_view packId, ContentId contentId) const {
    for (const auto* searcher : Services().All<IPackContentSearcher>()) {
        if (!searcher->IsValidFor(packId)) continue;
        if (auto content = searcher->GetPackContent(packId, contentId); !content.empty()) return content;
    }
    return {};
}

const Configuration::CoinsPack* CoinsPackContentSearcher::Find(std::string_view packId) const {
    const auto& packs = m_config.shopBlocks.coinPacks;
    const auto found = std::ranges::find(packs, packId, &Configuration::CoinsPack::id);
    return packId.empty() || found == packs.end() ? nullptr : &*found;
}

std::vector<GameRewardEntry> CoinsPackContentSearcher::GetPackContent(std::string_view packId, ContentId) const {
    const auto* pack = Find(packId);
    if (!pack) return {};
    return {{Rewards::RewardType::Coins, pack->amount}};
}

bool NoAdsContentSearcher::IsValidFor(std::string_view packId) const {
    return packId == TrimFullProductId(Catalogues::IAPProductsConstants::NoAdsKey);
}

void ConditionalPackContentSearcher::Initialize() {
    m_packId = m_config.contents.empty() ? std::string() : m_config.packId;
    m_contents = m_config.contents;
    std::ranges::stable_sort(m_contents, std::greater(), &Configuration::PackContentItemWithCondition::priority);
}

std::vector<GameRewardEntry> ConditionalPackContentSearcher::GetPackContent(std::string_view packId,
                                                                            ContentId contentId) const {
    if (!IsValidFor(packId)) return {};
    const auto fits = std::ranges::find_if(m_contents, [&](const auto& content) {
        return (!contentId || content.contentId == *contentId) && m_checker.Matches(content.conditions);
    });
    return fits == m_contents.end() ? std::vector<GameRewardEntry>() : fits->rewards;
}

void InstallPackContent(Container& container) {
    container
        .Single<NoAdsPackContentSearcher>([](Container& c) {
            return std::make_unique<NoAdsPackContentSearcher>(c.Get<Configuration::NoAdsPackContentConfig>(),
                                                              c.Get<Conditions::ConditionsChecker>());
        })
        .As<IPackContentSearcher>();
    container
        .Single<PremiumCoinsPackContentSearcher>([](Container& c) {
            return std::make_unique<PremiumCoinsPackContentSearcher>(c.Get<Configuration::PremiumCoinsPackContentConfig>(),
                                                                     c.Get<Conditions::ConditionsChecker>());
        })
        .As<IPackContentSearcher>();
    Register<CoinsPackContentSearcher, IPackContentSearcher>(container);
    Register<NoAdsContentSearcher, IPackContentSearcher>(container);
    Register<PackContentProviderService, IPackContentProvider>(container);
}

}
