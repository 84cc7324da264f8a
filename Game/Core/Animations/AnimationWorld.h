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

// One animated step, for example a card's flight, a pause or a callback.
class IAnimation {
public:
    virtual ~IAnimation() = default;

    // Called once a frame until it returns Completed. If `enforceComplete` is true, it must jump to its end at once.
    virtual UpdateResult Update(bool enforceComplete) = 0;
};

// Identifies the object that a chain animates, for example a card by the index of its handle.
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

struct AnimationChain {
    JobHandle currentJobHandle;
    bool isActive = false;      // false until the chain is first updated or completed
    bool isProcessing = false;  // is being updated or completed now
    std::optional<AnimationKey> key;
    std::string name;
};

struct AnimationJob {
    ChainHandle chainHandle;
    JobHandle nextJobHandle;
    DependencyHandle firstDependencyHandle;
    uint8_t order = 0;
    AnimationStatus status = AnimationStatus::Pending;
    std::unique_ptr<IAnimation> animation;  // null for a job that only waits for its dependencies
};

// A job's dependency: either another job or a whole chain.
struct AnimationDependency {
    JobHandle jobHandle;
    ChainHandle chainHandle;
    DependencyHandle nextDependencyHandle;
};

// How a chain is completed if one of its jobs still waits for dependencies. Stop ends before that job, Ignore completes
// it anyway, and Complete completes its dependencies first.
enum class DependencyHandling : int32_t { Stop, Ignore, Complete };

// Runs the animations of the board in order. Each card, container or other object has a chain of jobs. A chain can be
// completed early: its remaining jobs jump to their ends at once.
class AnimationWorld {
public:
    AnimationWorld(int chainsCapacity, int jobsCapacity, int dependenciesCapacity, const Log& log = Log::Terminal());

    // ---- Building

    ChainHandle CreateChain();
    ChainHandle GetOrCreateChain(AnimationKey key);
    ChainHandle GetOrCreateChain(std::string_view chainName);

    // Jobs with a lower order come first, but never before a job that is already playing. If there is no room left, the
    // job is completed at once and the returned handle is invalid.
    JobHandle AddJobToChain(ChainHandle chainHandle, uint8_t order, std::unique_ptr<IAnimation> animation);

    // Makes `jobHandle` wait until the job or chain `dependencyHandle` has ended.
    void AddDependency(JobHandle jobHandle, JobHandle dependencyHandle);
    void AddDependency(JobHandle jobHandle, ChainHandle dependencyHandle);

    // ---- Completing early

    void Complete(ChainHandle chainHandle, DependencyHandling dependencyHandling);
    void Complete(AnimationKey key, DependencyHandling dependencyHandling);
    void Complete(std::string_view chainName, DependencyHandling dependencyHandling);
    void CompleteThrough(ChainHandle chainHandle, DependencyHandling dependencyHandling, JobHandle lastJobHandle);

    // ---- Running

    // Call once a frame.
    void Update();

    bool IsActive(ChainHandle chainHandle);
    bool IsActive(AnimationKey key);
    bool HasJobs(std::string_view chainName) const;
    bool HasPlayingAnimations() const;

    // Removes all chains and jobs without completing them.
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
    bool HasJobs(ChainHandle chainHandle) const;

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
