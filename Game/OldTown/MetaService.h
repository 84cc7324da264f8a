#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/Signal.h"
#include "Game/OldTown/MetaStore.h"
#include "Game/OldTown/Rules/MetaConfigValidator.h"
#include "Game/OldTown/Rules/MetaReducer.h"
#include "Modules/Logging/ILogger.h"

namespace Game::OldTown {

using Engine::Task;

inline constexpr const char* LogTag = "[meta]";

class IMetaSaveRepository {
public:
    virtual ~IMetaSaveRepository() = default;
    virtual Task<std::optional<MetaState>> LoadAsync() = 0;
    virtual Task<> SaveAsync(const MetaState& state) = 0;
};

// The old town starts from the beginning whenever the game starts. Only the claimed rewards of the XP road are saved,
// so that each is given only once.
class MetaSaveRepository : public IMetaSaveRepository, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Task<std::optional<MetaState>> LoadAsync() override;
    Task<> SaveAsync(const MetaState& state) override;
};

class IMetaDownloader {
public:
    virtual ~IMetaDownloader() = default;
    virtual Task<> DownloadSceneAsync(std::string sceneId) = 0;
};

// Only simulates a download, because all scenes are shipped with the game.
class MetaDownloader : public IMetaDownloader, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Task<> DownloadSceneAsync(std::string sceneId) override;
};

// Changes the state of the old town. Calls during a change are ignored. A change continues even if the caller's task is
// cancelled. Rejections and errors are logged.
class MetaService : Engine::ServiceUser {
public:
    explicit MetaService(Engine::Container& services);

    // Throws if the configuration is invalid.
    Task<> InitializeAsync();

    Task<> AddStarsAsync(int32_t amount);
    Task<> PurchaseObjectAsync(ObjectKey key);
    Task<> OpenNextSceneAsync();

    // The rewards of the XP road that the player has reached but not claimed, in the order of the road.
    bool TryGetUnclaimedRewards(std::vector<XpRoadRewardsConfig>& rewards) const;
    // Marks a reward as claimed, but does not give it.
    Task<> AddClaimedRewardsAsync(XpRoadRewardsConfig reward);

    // Fired if the player has too few stars for a purchase.
    Engine::Signal<const MetaDomainEvent&> OnMetaEvent;

private:
    struct Messages {
        const char* refused;
        const char* started;
        const char* failed;
    };
    template <class Change>
    Task<> ModifyAsync(Messages messages, std::string subject, Change change);

    Task<> PersistAndPublish(MetaState state);
    Task<> HandleEvents(std::vector<MetaDomainEvent> events);
    Task<> HandleSceneDownload(std::string sceneId);

    Velmora::Logging::IGlobalLogger& m_logger = Get();
    IMetaStore& m_store = Get();
    MetaConfigMapsProvider& m_config = Get();
    MetaReducer& m_reducer = Get();
    bool m_isBusy = false;
    Engine::ServiceTasks m_work;
};

}
