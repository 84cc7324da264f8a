#pragma once

#include "Engine/Crypto/Hash.h"
#include "Platform/Device/BuildInfo.h"

namespace Platform {

// Information about the running game for testers and support. If BuildInfo.json or BuildBranchInfo.json is missing or
// invalid, the texts from that file are empty.
class BuildInfoProvider {
public:
    BuildInfoProvider(std::optional<BuildInfo> build, std::optional<BuildBranchInfo> branch)
        : m_build(std::move(build)), m_branch(std::move(branch).value_or(BuildBranchInfo())) {}

    std::string GetBuildVersion() const { return m_build ? std::to_string(m_build->buildNumber) : std::string(); }
    const std::string& GetBranchName() const { return m_branch.branchName; }
    const std::string& GetCommitHash() const { return m_branch.commitHash; }

    // A new id at every start, to tell the reports of one session from others.
    const std::string& GetSessionGuid() const { return m_sessionGuid; }

private:
    const std::optional<BuildInfo> m_build;
    const BuildBranchInfo m_branch;
    const std::string m_sessionGuid = Engine::Crypto::NewGuid();
};

}
