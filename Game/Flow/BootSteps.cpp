#include "Game/Flow/BootSteps.h"

#include "Game/Services/Configuration/RemoteConfigUpdateSource.h"
#include "Game/Services/Configuration/SegmentationUpdatePolicyRunner.h"
#include "Game/Services/Device/AppsflyerUserIdSyncStep.h"
#include "Game/Services/Levels/Content/ContentFormatMigrator.h"
#include "Game/Services/Levels/LevelProvider.h"
#include "Game/Services/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/LiveOps/LiveOpsInitializerStep.h"
#include "Game/Services/Localization/LocalizationManager.h"
#include "Game/Services/Login/LoginFlowService.h"
#include "Game/Services/Purchases/TransactionsData.h"
#include "Game/Services/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Town/MetaService.h"
#include "Modules/Boot/BackgroundProcessorStep.h"
#include "Modules/Boot/ParallelProcessorStep.h"
#include "Modules/Notifications/NotificationProvider.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"
#include "Modules/Sessions/SessionService.h"

namespace Game::Flow {

using namespace Services;
using Engine::CancellationToken;
using Engine::Container;
using Engine::Task;
using Velmora::Boot::IBootStep;
using Velmora::Boot::InitializeResult;

namespace {

enum class OnFailure : uint8_t { Stop, GoOn };

// One thing that is made ready: a row in the table below.
struct Step {
    std::string_view name;
    OnFailure onFailure;
    Task<> (*run)(Container& c, CancellationToken token);
};

class TableStep : public IBootStep {
public:
    TableStep(const Step& step, Container& container) : m_step(step), m_container(container) {}
    std::string_view StepName() const override { return m_step.name; }
    bool IsAvailableRetry() const override { return false; }
    bool IsSkippable() const override { return m_step.onFailure == OnFailure::GoOn; }
    Task<InitializeResult> InitializeAsync(CancellationToken token) override {
        try {
            co_await m_step.run(m_container, std::move(token));
        } catch (const std::exception& error) {
            // What can be left out is left out however it fails.
            m_container.Get<Velmora::Logging::IGlobalLogger>().Error(error, "[BootSteps] {0} failed", m_step.name);
            co_return m_step.onFailure == OnFailure::GoOn ? InitializeResult::InternalError
                                                          : InitializeResult::CriticalError;
        }
        co_return InitializeResult::Success;
    }

private:
    const Step& m_step;
    Container& m_container;
};

constexpr Step Parallel[] = {
    {"GameplayRemoteConfigInitStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Configuration::RemoteConfigUpdateSource>();
         co_await c.Get<Velmora::Segmentation::RemoteSegmentationService>().Initialize();
     }},
};

// The start waits for these for a while, and then goes on without them.
constexpr Step Background[] = {
    {"LoginStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         co_await c.Get<Login::LoginFlowService>().ExecuteStartupLoginFlowAsync({});
     }},
    {"GameplayRemoteConfigsFetchStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         co_await c.Get<Configuration::SegmentationUpdatePolicyRunner>().Fetch();
     }},
};

constexpr Step BeforeGroups[] = {
    {"LegacyContentTransferStep", OnFailure::Stop,
     [](Container& c, CancellationToken) {
         return c.Get<Levels::Content::ContentFormatMigrator>().RunInitialContentMigrationAsync();
     }},
    {"SessionStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Velmora::Sessions::SessionService>();
         co_return;
     }},
};

constexpr Step AfterGroups[] = {
    // Nobody plays without their save.
    {"GameplayUserStep", OnFailure::Stop,
     [](Container& c, CancellationToken) -> Task<> {
         co_await c.Get<Saves::UserDataService>().Initialize();
         co_await c.Get<Levels::Progress::LevelSaveProgressService>().InitializeAsync();
         co_await c.Get<Purchases::IAPTransactionsDataService>().InitializeAsync();
     }},
    {"LocalizationInitStep", OnFailure::GoOn,
     [](Container& c, CancellationToken token) {
         return c.Get<Localization::LocalizationManager>().InitAsync(std::move(token));
     }},
    {"LevelSystemInitStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) {
         return c.Get<Levels::LevelProvider>().InitAsync(c.Get<Localization::LocalizationManager>().SelectedLocaleCode());
     }},
    {"FontsBootStep", OnFailure::Stop,
     [](Container& c, CancellationToken token) {
         return c.Get<Localization::IRemoteFontsService>().EnsureLoadedAsync(std::move(token));
     }},
    {"LiveOpsInitializerStep", OnFailure::GoOn,
     [](Container& c, CancellationToken token) -> Task<> {
         co_await c.Get<LiveOps::LiveOpsInitializerStep>().InitializeAsync(std::move(token));
     }},
    {"MetaInitializerStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Town::IMetaService>().Initialize();
         co_return;
     }},
    {"RewardsBufferStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) { return c.Get<RewardsBuffer::RewardsBufferService>().InitializeAsync(); }},
    {"GameplayNotificationsStep", OnFailure::GoOn,
     [](Container& c, CancellationToken token) {
         return c.Get<Velmora::Notifications::NotificationProvider>().Initialize(std::move(token));
     }},
};

// Steps that somebody else runs; they have to live as long.
struct Groups {
    std::vector<std::unique_ptr<IBootStep>> owned;

    std::vector<IBootStep*> Make(std::span<const Step> steps, Container& container) {
        std::vector<IBootStep*> made;
        for (const Step& step : steps) {
            made.push_back(owned.emplace_back(std::make_unique<TableStep>(step, container)).get());
        }
        return made;
    }
};

void Add(Container& container, std::span<const Step> steps) {
    for (const Step& step : steps) {
        container.Single<TableStep>([&step](Container& c) { return std::make_unique<TableStep>(step, c); }).As<IBootStep>();
    }
}

}

void InstallBootSteps(Container& container) {
    container.Single<Groups>([](Container&) { return std::make_unique<Groups>(); });
    Add(container, BeforeGroups);
    container
        .Single<Velmora::Boot::ParallelProcessorStep>([](Container& c) {
            return std::make_unique<Velmora::Boot::ParallelProcessorStep>(c.Get<Groups>().Make(Parallel, c),
                                                                          c.Get<Velmora::Logging::IGlobalLogger>(),
                                                                          c.Get<Engine::Frame>().Errors());
        })
        .As<IBootStep>();
    container
        .Single<Velmora::Boot::BackgroundProcessorStep>([](Container& c) {
            return std::make_unique<Velmora::Boot::BackgroundProcessorStep>(
                c.Get<Velmora::Boot::BackgroundLoadingProvider>(), c.Get<Groups>().Make(Background, c),
                c.Get<Engine::Frame>(), c.Get<Velmora::Logging::IGlobalLogger>());
        })
        .As<IBootStep>();
    Add(container, AfterGroups);
    container.Single<IBootStep>([](Container& c) -> std::shared_ptr<IBootStep> {
        return {&c.Get<Device::AppsflyerUserIdSyncStep>(), [](IBootStep*) {}};
    });
}

}
