#pragma once

namespace Engine {
struct RecordType;
}

// Some records of the rules stand in files or come from a server. Those have a description of their members, which the
// program around the rules gives them (Game/Records) and uses. The rules only know that there is one.
#define DESCRIBED_RECORD static const ::Engine::RecordType& Describe()

// The same for a record that a saved game never leaves out.
#define DESCRIBED_VALUE_RECORD            \
    static constexpr bool IsValue = true; \
    DESCRIBED_RECORD
