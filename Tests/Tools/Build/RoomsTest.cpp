#include <gtest/gtest.h>

#include <regex>

#include "Engine/Files/Files.h"

// The map of the house says what each room may know. This holds every #include against it.
namespace {

namespace fs = std::filesystem;

// The floor on which each room stands, counted from the top: the rows of the table in ARCHITECTURE.md.
std::map<std::string, int> ReadFloors() {
    std::map<std::string, int> floors;
    std::istringstream map(Engine::Files::Read("ARCHITECTURE.md").value_or(""));
    int floor = 0;
    for (std::string line; std::getline(map, line);) {
        if (!line.starts_with("| `")) continue;
        ++floor;
        const std::string names = line.substr(0, line.find('|', 1));
        static const std::regex name("`([^`]+)`");
        for (std::sregex_iterator i(names.begin(), names.end(), name), end; i != end; ++i) floors[(*i)[1]] = floor;
    }
    return floors;
}

// The nearest folder around a file that has a row, such as "Game/Board" or "Engine". Empty if none has.
std::string RoomOf(std::string file, const std::map<std::string, int>& floors) {
    do {
        const size_t end = file.rfind('/');
        file.resize(end == std::string::npos ? 0 : end);
    } while (!file.empty() && !floors.contains(file));
    return file;
}

TEST(RoomsTest, EachRoomIncludesOnlyWhatStandsBelowIt) {
    const std::map<std::string, int> floors = ReadFloors();
    ASSERT_GT(floors.size(), 5u);
    for (const char* top : {"Game", "Modules", "Platform", "Engine"}) {
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(top)) {
            const std::string file = entry.path().generic_string();
            if (!file.ends_with(".h") && !file.ends_with(".cpp")) continue;
            const std::string room = RoomOf(file, floors);
            ASSERT_FALSE(room.empty()) << file << " stands in no room of ARCHITECTURE.md";

            std::ifstream source(file);
            for (std::string line; std::getline(source, line);) {
                if (!line.starts_with("#include \"")) continue;
                const std::string included = RoomOf(line.substr(10, line.size() - 11), floors);
                EXPECT_TRUE(included == room || (!included.empty() && floors.at(included) > floors.at(room)))
                    << file << " includes " << line.substr(10) << ", which stands above it or beside it";
            }
        }
    }
}

}
