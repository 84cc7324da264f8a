#include <gtest/gtest.h>

#include <regex>

#include "Engine/Files/Files.h"

// Checks that every #include follows the order of the directories ("rooms") in the table of ARCHITECTURE.md.
namespace {

namespace fs = std::filesystem;

// The row of each room in the table, counted from the top.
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

// Returns the room of a file, such as "Game/Board" or "Engine": the innermost of its folders that is in the table.
std::string RoomOf(std::string file, const std::map<std::string, int>& floors) {
    do {
        const size_t end = file.rfind('/');
        file.resize(end == std::string::npos ? 0 : end);
    } while (!file.empty() && !floors.contains(file));
    return file;
}

TEST(RoomsTest, EachRoomIncludesOnlyRoomsBelowIt) {
    const std::map<std::string, int> floors = ReadFloors();
    ASSERT_GT(floors.size(), 5u);
    for (const char* top : {"Game", "Modules", "Platform", "Engine"}) {
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(top)) {
            const std::string file = entry.path().generic_string();
            if (!file.ends_with(".h") && !file.ends_with(".cpp")) continue;
            const std::string room = RoomOf(file, floors);
            ASSERT_FALSE(room.empty()) << file << " is in no room of the table in ARCHITECTURE.md";

            std::ifstream source(file);
            for (std::string line; std::getline(source, line);) {
                if (!line.starts_with("#include \"")) continue;
                const std::string included = RoomOf(line.substr(10, line.size() - 11), floors);
                EXPECT_TRUE(included == room || (!included.empty() && floors.at(included) > floors.at(room)))
                    << file << " includes " << line.substr(10) << ", which is not below it in ARCHITECTURE.md";
            }
        }
    }
}

}
