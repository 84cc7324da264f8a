#include "Modules/Analytics/AnalyticsInstaller.h"

#include "Modules/Analytics/AnalyticsService.h"

namespace Velmora::Analytics {

using Engine::Container;

void InstallAnalyticsCore(Container& container) {
    container.Single<AnalyticsCoreSettings>([](Container&) { return std::make_unique<AnalyticsCoreSettings>(); });
    container.Single<AnalyticsEventFilter>([](Container&) { return std::make_unique<AnalyticsEventFilter>(); })
        .As<IAnalyticsEventFilter>();
    container
        .Single<AnalyticsService>([](Container& c) {
            return std::make_unique<AnalyticsService>(c.All<IAnalyticsElement>(), c.Get<IAnalyticsEventFilter>(),
                                                      c.Get<AnalyticsCoreSettings>(), c.Get<Logging::IGlobalLogger>());
        })
        .As<IAnalyticsService, IAnalyticsEventInfoInvoker>();
}

}
