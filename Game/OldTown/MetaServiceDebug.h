#pragma once

#include "Game/OldTown/MetaGates.h"

// What testers do with the old town, with the same switch in front of it.
namespace Game::OldTown {

class IMetaServiceDebug {
public:
    virtual ~IMetaServiceDebug() = default;
    // Buys what can be bought in the active scene until one object is left.
    virtual Task<> PurchaseObjectsMinusOne() = 0;
    virtual void PurchaseObjectAsync(std::string sceneId, std::string buildingId, int32_t level) = 0;
    virtual std::string StoreStateToString() const = 0;
    virtual std::string ActiveSceneToString() const = 0;
};

class MetaServiceDebugEnabled : public IMetaServiceDebug, Engine::ServiceUser {
public:
    explicit MetaServiceDebugEnabled(Engine::Container& services);
    Task<> PurchaseObjectsMinusOne() override;
    void PurchaseObjectAsync(std::string sceneId, std::string buildingId, int32_t level) override;
    std::string StoreStateToString() const override;
    std::string ActiveSceneToString() const override;

private:
    Engine::TaskScope m_work;
};

class MetaServiceDebugDisabled : public IMetaServiceDebug {
public:
    Task<> PurchaseObjectsMinusOne() override { co_return; }
    void PurchaseObjectAsync(std::string, std::string, int32_t) override {}
    std::string StoreStateToString() const override { return {}; }
    std::string ActiveSceneToString() const override { return {}; }
};

class MetaServiceDebugGate : public IMetaServiceDebug, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Task<> PurchaseObjectsMinusOne() override { return Service().PurchaseObjectsMinusOne(); }
    void PurchaseObjectAsync(std::string sceneId, std::string buildingId, int32_t level) override {
        Service().PurchaseObjectAsync(std::move(sceneId), std::move(buildingId), level);
    }
    std::string StoreStateToString() const override { return Service().StoreStateToString(); }
    std::string ActiveSceneToString() const override { return Service().ActiveSceneToString(); }

private:
    IMetaServiceDebug& Service() const;
};

}
