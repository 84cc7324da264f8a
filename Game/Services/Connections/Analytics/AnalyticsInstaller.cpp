#include "Game/Services/Connections/Analytics/AnalyticsInstaller.h"

#include "Game/Services/Connections/Analytics/Senders/ContactUsAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/DownloadAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/GamePlayLoginAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/IdfaAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/ItemsAnalyticsService.h"
#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/LevelCountAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/TechAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/TutorialAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/UaAnalytics.h"
#include "Modules/Analytics/AnalyticsInstaller.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::Analytics {

struct ScreensWithContext : IScreenAnalyticsContributor {
    void Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& context) override {
        if (!context.contextOverrideJson) return;
        for (const char* screen : {ScreenAnalyticsKeys::LevelStart, ScreenAnalyticsKeys::LevelFailed,
                                   ScreenAnalyticsKeys::OrderedCategoryError}) {
            if (event.Has(AnalyticsParams::ScreenName, screen)) {
                event.Add(AnalyticsParams::Context, *context.contextOverrideJson);
            }
        }
    }
};

void InstallAnalytics(Engine::Container& container) {
    Velmora::Analytics::InstallAnalyticsCore(container);
    Register<AnalyticsPropertiesProvider>(container);
    Register<GameplayScreenAnalytics, IGameplayScreenAnalytics>(container);
    Register<LevelAnalytics, ILevelAnalytics>(container);
    Register<LevelCountAnalytics>(container);
    Register<TutorialAnalytics, ITutorialAnalytics>(container);
    Register<LoadingScreenAnalytics>(container);
    Register<ItemsAnalyticsService, IItemsAnalyticsService>(container);
    Register<TechAnalytics, Velmora::Assets::IAssetDownloadAnalytics>(container);
    Register<DownloadAnalytics>(container);
    Register<UaAnalytics, Deletion::IDeletionDataListener>(container);
    Register<GamePlayLoginAnalytics>(container);
    Register<ContactUsAnalytics>(container);

    Register<ScreensWithContext, IScreenAnalyticsContributor>(container);

    using Velmora::Boot::AddCallStep;
    using Velmora::Boot::IPostBootStep;
    Register<IdfaAnalytics>(container);
    AddCallStep<IPostBootStep>(container, "IdfaAnalytics",
                               [](Engine::Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                   c.Get<IdfaAnalytics>().SendKeptEvents();
                                   co_return;
                               });
}

}
