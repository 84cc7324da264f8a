#include "Game/Services/Foundation/Saves/SavesInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Saves/UserDataLoader.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Storage/StorageInstaller.h"

namespace Game::Services::Saves {

using Engine::Container;

void InstallSaves(Container& container) {
    container.Single<UserDataLoader>([](Container& c) {
        return std::make_unique<UserDataLoader>(c.Get<Storage::IStorageService>(), c.Get<Engine::Frame>().Clock(),
                                                c.Get<Velmora::Logging::IGlobalLogger>(), Storage::ToCrashReports(c),
                                                [&c] { return c.All<INewGameListener>(); });
    });
    Register<UserDataService, Storage::DataServiceBase<UserData>, Storage::IUnsavedChanges>(container);
}

}
