#include "Game/LiveOps/PiggyBank/PiggyBankVisualStorage.h"

#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::LiveOps::PiggyBank {

RECORD_MEMBERS(PiggyBankVisualStorage, "PiggyBankVisualStorage", mainPopupIcon, alternativePopupIcon, mainWinWidgetIcon,
               alternativeWinWidgetIcon, mainPackIcon, alternativePackIcon, winCurrencyIcon, alternativeWinCurrencyIcon)

Task<bool> PiggyBankVisualStorageProvider::InitializeAsync(Engine::CancellationToken token) {
    // The asset is copied, so it does not need to stay loaded.
    const auto memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    const auto loaded = co_await Get<Velmora::Assets::AssetsLoaderService>().LoadAssetAsync<PiggyBankVisualStorage>(
        Velmora::Assets::AddressableAssetReference(PiggyBankVisualStorageAssetKey), memory, std::move(token));
    if (loaded.IsSuccess()) m_config = *loaded.asset;
    co_return loaded.IsSuccess();
}

}
