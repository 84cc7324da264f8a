#include "Game/Services/Content/Localization/LocalizationInstaller.h"

#include "Game/Services/Content/Localization/LocaleCodesProvider.h"
#include "Game/Services/Content/Localization/TimerFormatter.h"
#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::Localization {

using Engine::Container;
using Velmora::Logging::IGlobalLogger;

void InstallLocalization(Container& container) {
    Register<RemoteFontsService, IRemoteFontsService>(container);
    Register<LocalizationManager, ILocalizationManager, ILocalizationCodeSource, Deletion::IDeletionDataListener>(container);
    Register<LocaleCodesProvider, ILocaleCodesProvider>(container);
    Register<TimerFormatter, ITimerFormatter>(container);
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(
        container, "InitializeTimerFormattersStep", [](Container& c, Engine::CancellationToken token) {
            return c.Get<TimerFormatter>().InitializeAsync(std::move(token));
        });
}

}
