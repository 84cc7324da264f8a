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

// "Game/Board" for what lies in the game, "Engine" for what lies in the engine.
std::string RoomOf(const std::string& file) {
    const size_t end = file.starts_with("Game/") ? file.find('/', 5) : file.find('/');
    return file.substr(0, end);
}

TEST(RoomsTest, EachRoomIncludesOnlyWhatStandsBelowIt) {
    const std::map<std::string, int> floors = ReadFloors();
    ASSERT_GT(floors.size(), 5u);
    for (const char* top : {"Game", "Modules", "Platform", "Engine"}) {
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(top)) {
            const std::string file = entry.path().generic_string();
            if (!file.ends_with(".h") && !file.ends_with(".cpp")) continue;
            const std::string room = RoomOf(file);
            ASSERT_TRUE(floors.contains(room)) << room << " has no row in ARCHITECTURE.md";

            std::ifstream source(file);
            for (std::string line; std::getline(source, line);) {
                if (!line.starts_with("#include \"")) continue;
                const std::string included = RoomOf(line.substr(10, line.size() - 11));
                const auto floor = floors.find(included);
                EXPECT_TRUE(included == room || (floor != floors.end() && floor->second > floors.at(room)))
                    << file << " includes " << line.substr(10) << ", which stands above it or beside it";
            }
        }
    }
}

}
