#include "Game/OldTown/MetaDisplayService.h"

#include "Game/OldTown/MetaService.h"

namespace Game::OldTown {

static const Services::TopBar::HoodAccessId AccessId{"MetaDisplayService"};

Task<> MetaDisplayService::TryShowMetaAsync() {
    m_logger.Debug("{0}[meta_display_service] show", LogTag);
    co_await m_scenes.Initialize();
    m_access = Get<Services::TopBar::HoodAccessService>().AccessFrom(AccessId);
}

Task<> MetaDisplayService::TryHideMetaAsync() {
    m_logger.Debug("{0}[meta_display_service] hide", LogTag);
    m_access.Dispose();
    return m_scenes.CloseCurrent();
}

}
