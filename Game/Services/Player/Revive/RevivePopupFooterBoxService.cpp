#include "Game/Services/Player/Revive/RevivePopupFooterBoxService.h"

#include "Game/Services/Interface/Ui/Paginator/PriorityItemsSorter.h"

namespace Game::Services::Revive {

Engine::Task<ReviveFooterBoxContent> RevivePopupFooterBoxService::TryGetFooterBoxDataAsync(ReviveFooterContext context,
                                                                                           std::string placement) {
    m_shown.clear();
    std::vector<Shown> shown;
    ReviveFooterBoxContent content{.paginatorEnabled = hasPaginator};
    for (const auto& entry : Ui::SortByPriority(m_config.boxContent)) {
        const auto found = std::ranges::find(m_providers, entry.id, &IReviveFooterBoxProvider::Id);
        if (found == m_providers.end() || !(*found)->CanShow(context)) continue;
        auto box = co_await (*found)->CreateDataAsync(placement);
        if (!box) continue;
        content.items.push_back(std::move(*box));
        shown.push_back({**found, (*found)->Hidden.Subscribe([this] { Hide(); })});
        if (!content.paginatorEnabled) break;
    }
    m_shown = std::move(shown);
    co_return content;
}

void RevivePopupFooterBoxService::Hide() {
    m_shown.clear();
    FooterHidden.Fire();
}

void RevivePopupFooterBoxService::Activate(const ReviveFooterBoxContent& content) {
    if (!content.HasItems()) return;
    for (const Shown& shown : m_shown) shown.provider.Activate();
}

}
