#include "Game/Services/Content/Localization/LocalizationInstaller.h"

#include "Game/Services/Content/Localization/LocaleCodesProvider.h"
#include "Game/Services/Content/Localization/TimerFormatter.h"
#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::Localization {

using Engine::Container;
using Velmora::Logging::IGlobalLogger;

void InstallLocalization(Container& container) {
    container
        .Single<RemoteFontsService>([](Container& c) {
            return std::make_unique<RemoteFontsService>(
                c.Get<Velmora::Assets::AssetsLoaderService>(), c.Get<Velmora::Memory::MemoryContextRoot>(),
                c.Get<Engine::TextStyles>(), c.Get<Velmora::Assets::IAssetDownloadAnalytics>(), c.Get<Engine::Frame>(),
                c.Get<IGlobalLogger>());
        })
        .As<IRemoteFontsService>();
    container
        .Single<LocalizationManager>([](Container& c) {
            return std::make_unique<LocalizationManager>(c.Get<Configuration::AvailableLocales>(),
                                                         c.Get<IRemoteFontsService>(), c.Get<Engine::Texts>(),
                                                         c.Get<Storage::PlayerPrefsStorage>(), c.Get<Platform::Device>(),
                                                         c.Get<Engine::Frame>().Errors(), c.Get<IGlobalLogger>());
        })
        .As<ILocalizationManager, ILocalizationCodeSource, Deletion::IDeletionDataListener>();
    Register<LocaleCodesProvider, ILocaleCodesProvider>(container);
    container
        .Single<TimerFormatter>([](Container& c) {
            return std::make_unique<TimerFormatter>(c.Get<ILocalizationManager>(), c.Get<Engine::Frame>().Errors());
        })
        .As<ITimerFormatter>();
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(
        container, "InitializeTimerFormattersStep", [](Container& c, Engine::CancellationToken token) {
            return c.Get<TimerFormatter>().InitializeAsync(std::move(token));
        });
}

}
