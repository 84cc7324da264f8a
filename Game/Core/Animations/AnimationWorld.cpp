/*
 * Stores chains, jobs and dependencies in three hives and links them by handles: a chain points to
 * its current job, and jobs and dependencies form singly linked lists. Update plays each chain
 * from its current job until one is still running or has to wait, while the Complete functions
 * force jobs to their ends. Both mark the chain with isProcessing, which keeps CompleteThrough
 * from entering it again. Removing a job makes its handle stale, and that is how waiting jobs
 * learn that it has ended.
 */
#include "Game/Core/Animations/AnimationWorld.h"

#include <utility>

namespace Game::Core::inline Animations {

AnimationWorld::AnimationWorld(int chainsCapacity, int jobsCapacity, int dependenciesCapacity, const Log& log)
    : m_log(log), m_chains(chainsCapacity), m_jobs(jobsCapacity), m_dependencies(dependenciesCapacity) {}

// ---- Building

ChainHandle AnimationWorld::CreateChain() {
    if (m_chains.IsFull()) {
        m_log.Error("The maximum number of animation chains is reached");
        return {};
    }
    return m_chains.Add({});
}

ChainHandle AnimationWorld::GetOrCreateChain(AnimationKey key) {
    if (const auto found = m_chainHandlesByKey.find(key); found != m_chainHandlesByKey.end()) {
        return found->second;
    }
    const ChainHandle chainHandle = CreateChain();
    // An invalid handle must not enter the map, or later calls would still find it after room has
    // become free.
    if (m_chains.IsValid(chainHandle)) {
        m_chains[chainHandle].key = key;
        m_chainHandlesByKey.emplace(key, chainHandle);
    }
    return chainHandle;
}

ChainHandle AnimationWorld::GetOrCreateChain(std::string_view chainName) {
    if (const auto found = m_chainHandlesByName.find(chainName); found != m_chainHandlesByName.end()) {
        return found->second;
    }
    const ChainHandle chainHandle = CreateChain();
    if (m_chains.IsValid(chainHandle)) {
        m_chains[chainHandle].name = chainName;
        m_chainHandlesByName.emplace(chainName, chainHandle);
    }
    return chainHandle;
}

JobHandle AnimationWorld::AddJobToChain(ChainHandle chainHandle, uint8_t order, std::unique_ptr<IAnimation> animation) {
    if (m_jobs.IsFull() || chainHandle == ChainHandle{}) {
        m_log.Error("The maximum number of animations or chains is reached; the new animation is completed at once");
        if (animation) {
            animation->Update(true);
        }
        return {};
    }
    AnimationChain& chain = m_chains[chainHandle];
    const JobHandle jobHandle = m_jobs.Add({.chainHandle = chainHandle, .order = order, .animation = std::move(animation)});
    InsertJobIntoChain(chain, jobHandle);
    return jobHandle;
}

// `link` points to the handle to overwrite, so the head and the middle of the list need no
// separate cases. Equal orders keep their insertion order. Example: with order 5 playing and order
// 7 pending, a new job of order 1 passes the playing job and stops at 7, which gives 5, 1, 7.
void AnimationWorld::InsertJobIntoChain(AnimationChain& chain, JobHandle jobHandle) {
    AnimationJob& job = m_jobs[jobHandle];
    JobHandle* link = &chain.currentJobHandle;
    while (m_jobs.IsValid(*link)) {
        AnimationJob& next = m_jobs[*link];
        if (next.order > job.order && next.status != AnimationStatus::Playing) {
            break;
        }
        link = &next.nextJobHandle;
    }
    job.nextJobHandle = *link;
    *link = jobHandle;
}

void AnimationWorld::AddDependency(JobHandle jobHandle, JobHandle dependencyHandle) {
    AddDependency(jobHandle, {.jobHandle = dependencyHandle});
}

void AnimationWorld::AddDependency(JobHandle jobHandle, ChainHandle dependencyHandle) {
    AddDependency(jobHandle, {.chainHandle = dependencyHandle});
}

void AnimationWorld::AddDependency(JobHandle jobHandle, AnimationDependency dependency) {
    if (jobHandle == JobHandle{}) {
        return;  // AddJobToChain had no room for the job and has completed it already.
    }
    if (m_dependencies.IsFull()) {
        m_log.Error("The maximum number of animation dependencies is reached; the animation does not wait");
        return;
    }
    AnimationJob& job = m_jobs[jobHandle];
    // The new dependency goes to the front of the list, so CompleteDependencies handles the one
    // added last first.
    dependency.nextDependencyHandle = job.firstDependencyHandle;
    job.firstDependencyHandle = m_dependencies.Add(dependency);
}

// ---- Running

void AnimationWorld::Update() {
    // Removing a chain moves the last chain to its index. Because the loop runs backwards, the moved chain has already
    // been updated. Chains that are added during the loop are first updated in the next frame.
    for (int i = m_chains.Length() - 1; i >= 0; --i) {
        // A callback may have called Clear, which leaves fewer chains than `i`. ToIndexHandle does
        // not check the length and would return a handle to an unused record.
        if (i < m_chains.Length()) {
            AdvanceChain(m_chains.ToIndexHandle(static_cast<uint16_t>(i)));
        }
    }
}

// Animations may call back into the game, and the game may then add, complete or remove animations. So only handles,
// and no references, are kept across an update.
void AnimationWorld::AdvanceChain(ChainHandle chainHandle) {
    m_chains[chainHandle].isActive = true;
    m_chains[chainHandle].isProcessing = true;
    while (HasJobs(chainHandle)) {
        const JobHandle jobHandle = m_chains[chainHandle].currentJobHandle;
        if (m_jobs[jobHandle].status == AnimationStatus::Pending) {
            if (HasUnsatisfiedDependency(jobHandle)) {
                break;
            }
            // From now on the dependencies are no longer checked, and new jobs are inserted behind
            // this one.
            m_jobs[jobHandle].status = AnimationStatus::Playing;
        }
        if (UpdateJob(jobHandle, false) == UpdateResult::Running) {
            break;
        }
        // The loop then goes on, so the next job can get its first update in the same frame.
        DestroyCurrentJob(chainHandle);
    }
    if (m_chains.IsValid(chainHandle)) {
        m_chains[chainHandle].isProcessing = false;
        // This also removes chains that never got a job or were emptied by CompleteThrough, so a
        // handle to a chain without jobs lasts only until the next Update.
        if (!HasJobs(chainHandle)) {
            DestroyChain(chainHandle);
        }
    }
}

UpdateResult AnimationWorld::UpdateJob(JobHandle jobHandle, bool enforceComplete) {
    // The animation is moved out of the job during the update, because the update may remove the job. An animation that
    // throws is not put back: it would throw again in every frame and block all other animations.
    auto animation = std::exchange(m_jobs[jobHandle].animation, nullptr);
    // A job without an animation ends at its first update, so during Update it lasts just as long
    // as its dependencies.
    const UpdateResult result = animation ? animation->Update(enforceComplete) : UpdateResult::Completed;
    if (m_jobs.IsValid(jobHandle)) {
        m_jobs[jobHandle].animation = std::move(animation);
    }
    return result;
}

void AnimationWorld::DestroyCurrentJob(ChainHandle chainHandle) {
    if (!HasJobs(chainHandle)) {
        return;
    }
    JobHandle& current = m_chains[chainHandle].currentJobHandle;
    const JobHandle jobHandle = current;
    // The links are read before the records are removed, because Remove resets the record and
    // makes its handle stale.
    current = m_jobs[jobHandle].nextJobHandle;
    DependencyHandle dependency = m_jobs[jobHandle].firstDependencyHandle;
    while (m_dependencies.IsValid(dependency)) {
        const DependencyHandle next = m_dependencies[dependency].nextDependencyHandle;
        m_dependencies.Remove(dependency);
        dependency = next;
    }
    m_jobs.Remove(jobHandle);
}

void AnimationWorld::DestroyChain(ChainHandle chainHandle) {
    const AnimationChain& chain = m_chains[chainHandle];
    // The map entry goes first, while the key or name can still be read. If it stayed,
    // GetOrCreateChain would return a stale handle.
    if (chain.key) {
        m_chainHandlesByKey.erase(*chain.key);
    } else if (!chain.name.empty()) {
        m_chainHandlesByName.erase(chain.name);
    }
    m_chains.Remove(chainHandle);
}

bool AnimationWorld::HasJobs(ChainHandle chainHandle) const {
    return m_chains.IsValid(chainHandle) && m_jobs.IsValid(m_chains[chainHandle].currentJobHandle);
}

bool AnimationWorld::HasUnsatisfiedDependency(JobHandle jobHandle) {
    for (DependencyHandle handle = m_jobs[jobHandle].firstDependencyHandle; m_dependencies.IsValid(handle);
         handle = m_dependencies[handle].nextDependencyHandle) {
        const AnimationDependency& dependency = m_dependencies[handle];
        // Only one of the two handles is set, and the default one is never valid, so both can be
        // tested. A chain counts as ended when it is empty, so jobs added to it in the meantime
        // prolong the wait.
        if (m_jobs.IsValid(dependency.jobHandle) || HasJobs(dependency.chainHandle)) {
            return true;
        }
    }
    return false;
}

bool AnimationWorld::IsActive(ChainHandle chainHandle) {
    // The flag stays set until the chain is removed, so this is also true while the first job
    // waits for its dependencies.
    return m_chains.IsValid(chainHandle) && m_chains[chainHandle].isActive;
}

bool AnimationWorld::IsActive(AnimationKey key) {
    const auto found = m_chainHandlesByKey.find(key);
    return found != m_chainHandlesByKey.end() && IsActive(found->second);
}

bool AnimationWorld::HasJobs(std::string_view chainName) const {
    const auto found = m_chainHandlesByName.find(chainName);
    return found != m_chainHandlesByName.end() && HasJobs(found->second);
}

// A chain without jobs counts too, until the next Update removes it.
bool AnimationWorld::HasPlayingAnimations() const { return m_jobs.Length() > 0 || m_chains.Length() > 0; }

void AnimationWorld::Clear() {
    m_chains.Clear();
    m_jobs.Clear();
    m_dependencies.Clear();
    m_chainHandlesByKey.clear();
    m_chainHandlesByName.clear();
}

// ---- Completing early

void AnimationWorld::Complete(AnimationKey key, DependencyHandling dependencyHandling) {
    // If the key has no chain yet, this creates an empty one, which the next Update removes.
    Complete(GetOrCreateChain(key), dependencyHandling);
}

void AnimationWorld::Complete(std::string_view chainName, DependencyHandling dependencyHandling) {
    Complete(GetOrCreateChain(chainName), dependencyHandling);
}

void AnimationWorld::Complete(ChainHandle chainHandle, DependencyHandling dependencyHandling) {
    // The default job handle equals no real job, so the loop does not end early at a certain job.
    CompleteThrough(chainHandle, dependencyHandling, {});
}

void AnimationWorld::CompleteThrough(ChainHandle chainHandle, DependencyHandling dependencyHandling,
                                     JobHandle lastJobHandle) {
    // This test also ends circular waits. Example: a job in chain A waits for chain B, whose job
    // waits for A. Completing A completes B, the request to complete A again returns here, B's job
    // is completed anyway, and then A's job follows.
    if (chainHandle == ChainHandle{} || m_chains[chainHandle].isProcessing) {
        return;  // The chain could not be created, or is already being updated or completed.
    }
    m_chains[chainHandle].isActive = true;
    m_chains[chainHandle].isProcessing = true;
    while (HasJobs(chainHandle)) {
        const JobHandle jobHandle = m_chains[chainHandle].currentJobHandle;
        if (m_jobs[jobHandle].status == AnimationStatus::Pending) {
            // Stop also leaves the jobs behind this one, even if they wait for nothing. A job that
            // is already playing is completed in any case.
            if (dependencyHandling == DependencyHandling::Stop && HasUnsatisfiedDependency(jobHandle)) {
                break;
            }
            if (dependencyHandling == DependencyHandling::Complete) {
                CompleteDependencies(jobHandle);
                if (!HasJobs(chainHandle) || m_chains[chainHandle].currentJobHandle != jobHandle) {
                    continue;  // Completing the dependencies has removed the job, or put another one before it.
                }
            }
        }
        // A callback may add a job with a lower order. Without this status it would be inserted in
        // front, and DestroyCurrentJob would remove it instead of the completed job.
        m_jobs[jobHandle].status = AnimationStatus::Playing;
        UpdateJob(jobHandle, true);
        DestroyCurrentJob(chainHandle);
        if (jobHandle == lastJobHandle) {
            break;
        }
    }
    if (m_chains.IsValid(chainHandle)) {
        // An emptied chain is left for AdvanceChain to remove. Thus a callback that completes
        // another chain does not move chains while Update loops over them.
        m_chains[chainHandle].isProcessing = false;
    }
}

void AnimationWorld::CompleteDependencies(JobHandle jobHandle) {
    DependencyHandle handle = m_jobs[jobHandle].firstDependencyHandle;
    while (m_dependencies.IsValid(handle)) {
        // This is a copy, because completing the dependency may remove the record. If the whole
        // list is gone, the next handle is stale and the loop ends.
        const AnimationDependency dependency = m_dependencies[handle];
        if (m_jobs.IsValid(dependency.jobHandle)) {
            // Example: if the dependency is the second of three jobs in its chain, the first two
            // are completed and the third stays.
            CompleteThrough(m_jobs[dependency.jobHandle].chainHandle, DependencyHandling::Complete, dependency.jobHandle);
        } else if (HasJobs(dependency.chainHandle)) {
            Complete(dependency.chainHandle, DependencyHandling::Complete);
        }
        handle = dependency.nextDependencyHandle;
    }
}

}
