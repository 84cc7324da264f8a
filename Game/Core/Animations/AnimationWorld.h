#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "Game/Core/Collections/Hive.h"
#include "Game/Core/Diagnostics/Log.h"

namespace Game::Core::inline Animations {

enum class UpdateResult : uint8_t { Running, Completed };

// One step of what is seen: a flight, a pause, a call.
class IAnimation {
public:
    virtual ~IAnimation() = default;

    // Once a frame until it answers Completed. `enforceComplete` asks it to jump to its end at once.
    virtual UpdateResult Update(bool enforceComplete) = 0;
};

// Whose animations a chain holds: those of a card, say, by the number of its handle.
struct AnimationKey {
    uint16_t id = 0;
    uint16_t entityType = 0;

    friend constexpr bool operator==(AnimationKey, AnimationKey) = default;
};

enum class AnimationStatus : uint8_t { Pending, Playing };

struct AnimationChain;
struct AnimationJob;
struct AnimationDependency;

using ChainHandle = Hive<AnimationChain>::IndexHandle;
using JobHandle = Hive<AnimationJob>::IndexHandle;
using DependencyHandle = Hive<AnimationDependency>::IndexHandle;

// Jobs that run one after another.
struct AnimationChain {
    JobHandle currentJobHandle;
    bool isActive = false;      // somebody has worked on it
    bool isProcessing = false;  // somebody is working on it now
    std::optional<AnimationKey> key;
    std::string name;
};

struct AnimationJob {
    ChainHandle chainHandle;
    JobHandle nextJobHandle;
    DependencyHandle firstDependencyHandle;
    uint8_t order = 0;
    AnimationStatus status = AnimationStatus::Pending;
    std::unique_ptr<IAnimation> animation;  // none: nothing to be seen, only something to wait for
};

// What a job waits for: another job, or a whole chain.
struct AnimationDependency {
    JobHandle jobHandle;
    ChainHandle chainHandle;
    DependencyHandle nextDependencyHandle;
};

// What to do with a job that is to be completed but waits for others.
enum class DependencyHandling : int32_t { Stop, Ignore, Complete };

// What is moving on the board, and in which order. Every card, container or other thing has a chain of jobs; a job may
// also wait for jobs of other chains. When the player is faster than the pictures, a chain is completed: all that was
// still to be seen happens at once, so that no callback is ever lost.
class AnimationWorld {
public:
    AnimationWorld(int chainsCapacity, int jobsCapacity, int dependenciesCapacity, const Log& log = Log::Terminal());

    // ---- Building

    ChainHandle CreateChain();
    ChainHandle GetOrCreateChain(AnimationKey key);
    ChainHandle GetOrCreateChain(std::string_view chainName);

    // Jobs of a lower order come first, but never before one that plays already. When there is no room left, the job is
    // completed at once and the handle names nothing.
    JobHandle AddJobToChain(ChainHandle chainHandle, uint8_t order, std::unique_ptr<IAnimation> animation);

    // The job waits for the other job, or until the chain has no job left.
    void AddDependency(JobHandle jobHandle, JobHandle dependencyHandle);
    void AddDependency(JobHandle jobHandle, ChainHandle dependencyHandle);

    // ---- Cutting short

    void Complete(ChainHandle chainHandle, DependencyHandling dependencyHandling);
    void Complete(AnimationKey key, DependencyHandling dependencyHandling);
    void Complete(std::string_view chainName, DependencyHandling dependencyHandling);
    // Up to and with `lastJobHandle`.
    void CompleteThrough(ChainHandle chainHandle, DependencyHandling dependencyHandling, JobHandle lastJobHandle);

    // ---- Running

    // Advances every chain by a frame.
    void Update();

    bool IsActive(ChainHandle chainHandle);
    bool IsActive(AnimationKey key);
    bool HasPlayingAnimations() const;

    // Drops everything as it is.
    void Clear();

private:
    void AddDependency(JobHandle jobHandle, AnimationDependency dependency);
    void InsertJobIntoChain(AnimationChain& chain, JobHandle jobHandle);

    void AdvanceChain(ChainHandle chainHandle);
    UpdateResult UpdateJob(JobHandle jobHandle, bool enforceComplete);
    void DestroyCurrentJob(ChainHandle chainHandle);
    void DestroyChain(ChainHandle chainHandle);

    bool HasUnsatisfiedDependency(JobHandle jobHandle);
    void CompleteDependencies(JobHandle jobHandle);
    bool HasJobs(ChainHandle chainHandle);

    struct KeyHash {
        size_t operator()(AnimationKey key) const { return size_t{key.entityType} << 16 | key.id; }
    };
    struct NameHash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    const Log& m_log;
    Hive<AnimationChain> m_chains;
    Hive<AnimationJob> m_jobs;
    Hive<AnimationDependency> m_dependencies;
    std::unordered_map<AnimationKey, ChainHandle, KeyHash> m_chainHandlesByKey;
    std::unordered_map<std::string, ChainHandle, NameHash, std::equal_to<>> m_chainHandlesByName;
};

}
