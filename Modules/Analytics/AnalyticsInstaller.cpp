/*
 * Registers the analytics service, its filter and settings, and the elements that pass events on
 * to the receivers. The two installers meet in the interface IAnalyticsElement: one registers
 * elements under it, and the service's factory asks the container for all of them.
 */
#include "Modules/Analytics/AnalyticsInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/Analytics/InHouse/InHouseAnalyticsElement.h"
#include "Modules/Analytics/OutsideElements.h"
#include "Modules/BackendSettings.h"
#include "Modules/Logging/ModuleLoggers.h"

namespace Velmora::Analytics {

using Engine::Container;

void InstallAnalyticsCore(Container& container) {
    Register<AnalyticsCoreSettings>(container);
    Register<AnalyticsEventFilter, IAnalyticsEventFilter>(container);
    container
        .Single<AnalyticsService>([](Container& c) {
            // A new receiver needs no change here, as long as it is registered as
            // IAnalyticsElement.
            return std::make_unique<AnalyticsService>(c.All<IAnalyticsElement>(), c.Get<IAnalyticsEventFilter>(),
                                                      c.Get<AnalyticsCoreSettings>(), c.Get<Logging::AnalyticsCoreLogger>());
        })
        .As<IAnalyticsService, IAnalyticsEventInfoInvoker>();
}

// Fits elements whose constructor needs nothing but their SDK. The in-house element takes more and
// is registered by hand below.
template <class Element, class Sdk>
static void AddElement(Container& container) {
    container.Single<Element>([](Container& c) { return std::make_unique<Element>(c.Get<Sdk>()); })
        .template As<IAnalyticsElement>();
}

void InstallAnalyticsElements(Container& container, const std::filesystem::path& dataFolder) {
    AddElement<FirebaseAnalyticsElement, Platform::FirebaseAnalyticsSdk>(container);
    AddElement<AppsflyerAnalyticsElement, Platform::AppsflyerSdk>(container);
    AddElement<FacebookAnalyticsElement, Platform::FacebookAnalyticsSdk>(container);
    container
        .Single<InHouse::InHouseAnalyticsElement>([dataFolder](Container& c) {
            // The folder is captured by value, so the factory does not depend on the lifetime of
            // the caller's path.
            return std::make_unique<InHouse::InHouseAnalyticsElement>(c, c.Get<BackendSettings>().inHouseAnalytics,
                                                                      dataFolder);
        })
        .As<IAnalyticsElement, IInHouseAnalyticsInitializer>();
}

}
