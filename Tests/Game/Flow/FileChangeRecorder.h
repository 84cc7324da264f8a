#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Game {

// Records the content of a folder each time the program changes it. These are the states in which a killed program
// could leave the folder. Only one instance may exist at a time.
class FileChangeRecorder {
public:
    struct Moment {
        std::map<std::string, std::shared_ptr<const std::string>> files;  // by path relative to the folder
        size_t place = 0;                                                 // result of the constructor's `place`

        void CopyTo(const std::filesystem::path& folder) const;
    };

    // `place` returns how far the test has got, such as the number of its current step. It is called at each change, on
    // the thread that changes the file.
    FileChangeRecorder(const std::filesystem::path& folder, std::function<size_t()> place);
    FileChangeRecorder(const FileChangeRecorder&) = delete;
    ~FileChangeRecorder() { Take(); }

    // Ends the recording and returns its moments.
    std::vector<Moment> Take();

private:
    std::unique_ptr<struct DiskWatch, void (*)(struct DiskWatch*)> m_watch;
};

}
