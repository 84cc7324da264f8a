#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Game {

// What would be left of a folder if the program was killed, for every moment while this lives: one after each change that the
// program makes there. Nothing is killed for that; its calls to the disk are looked at. One at a time.
class EveryKill {
public:
    struct Moment {
        std::map<std::string, std::shared_ptr<const std::string>> files;  // by their names below the folder
        size_t place = 0;                                                 // where whoever plays was then

        void PutInto(const std::filesystem::path& folder) const;
    };

    // `place` is asked on the thread that changes something.
    EveryKill(const std::filesystem::path& folder, std::function<size_t()> place);
    EveryKill(const EveryKill&) = delete;
    ~EveryKill() { Take(); }

    // Ends it.
    std::vector<Moment> Take();

private:
    std::unique_ptr<struct DiskWatch, void (*)(struct DiskWatch*)> m_watch;
};

}
