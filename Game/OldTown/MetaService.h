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

// Where the old town is kept.
class IMetaSaveRepository {
public:
    virtual ~IMetaSaveRepository() = default;
    virtual Task<std::optional<MetaState>> LoadAsync() = 0;
    virtual Task<> SaveAsync(const MetaState& state) = 0;
};

// Each start of the game begins it anew. Only what the road has paid is remembered, so that it pays once.
class MetaSaveRepository : public IMetaSaveRepository, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Task<std::optional<MetaState>> LoadAsync() override;
    Task<> SaveAsync(const MetaState& state) override;
};

// Brings what a scene needs to the device.
class IMetaDownloader {
public:
    virtual ~IMetaDownloader() = default;
    virtual Task<> DownloadSceneAsync(std::string sceneId) = 0;
};

// All scenes are shipped, so it only takes its time.
class MetaDownloader : public IMetaDownloader, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Task<> DownloadSceneAsync(std::string sceneId) override;
};

// All that a player does in the old town. One change is made at a time, and a second one that comes meanwhile is dropped.
// What was begun is done to its end, also when whoever waits for it has gone. What is refused or fails is in the log.
class MetaService : Engine::ServiceUser {
public:
    explicit MetaService(Engine::Container& services);

    // Throws if the configuration cannot be used.
    Task<> InitializeAsync();

    Task<> AddStarsAsync(int32_t amount);
    Task<> PurchaseObjectAsync(ObjectKey key);
    Task<> OpenNextSceneAsync();

    // The rewards of the road that the player has reached, in its order. False if there are none.
    bool TryGetUnclaimedRewards(std::vector<XpRoadRewardsConfig>& rewards) const;
    // Notes that the player has got one. It gives nothing.
    Task<> AddClaimedRewardsAsync(XpRoadRewardsConfig reward);

    // The player has too few stars for what was to be bought.
    Engine::Signal<const MetaDomainEvent&> OnMetaEvent;

private:
    // What is said about a change: when it is dropped, when it begins, and when it fails.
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
