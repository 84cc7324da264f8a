#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

// The configuration that the backend has chosen for this player.
namespace Velmora::Segmentation {

struct UserData {
    int64_t id = 0;
    RECORD(UserData);
};

struct AbTest {
    int32_t id = 0;
    std::string segmentTitle;
    RECORD(AbTest);
};

struct ParameterGroup {
    int32_t id = 0;
    std::string title;
    RECORD(ParameterGroup);
};

template <class Configs>
struct Data {
    Configs configs;
    UserData user;
    std::vector<AbTest> abTests;
    std::vector<ParameterGroup> parameterGroups;
    std::string configHash;
    RECORD(Data);
};
template <class Configs>
RECORD_MEMBERS(Data<Configs>, "Velmora.Segmentation.Data", configs, user, abTests, parameterGroups, configHash)

template <class Configs>
struct RemoteData {
    Data<Configs> data;
    RECORD(RemoteData);
};
template <class Configs>
RECORD_MEMBERS(RemoteData<Configs>, "Velmora.Segmentation.RemoteData", data)

}
