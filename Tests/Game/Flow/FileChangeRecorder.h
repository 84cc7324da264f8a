#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Game {

// Records the files of a folder after each change that the program makes there. These are the states in which the folder
// could be left if the program were killed. Nothing is killed: calls that change files are intercepted. Only one instance
// may exist at a time.
class FileChangeRecorder {
public:
    struct Moment {
        std::map<std::string, std::shared_ptr<const std::string>> files;  // by path relative to the folder
        size_t place = 0;                                                 // result of `place` at this moment

        void CopyTo(const std::filesystem::path& folder) const;
    };

    // `place` returns how far the test has got. It is called on the thread that changes a file.
    FileChangeRecorder(const std::filesystem::path& folder, std::function<size_t()> place);
    FileChangeRecorder(const FileChangeRecorder&) = delete;
    ~FileChangeRecorder() { Take(); }

    // Ends the recording and returns its moments.
    std::vector<Moment> Take();

private:
    std::unique_ptr<struct DiskWatch, void (*)(struct DiskWatch*)> m_watch;
};

}
