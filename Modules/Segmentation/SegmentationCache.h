#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "Modules/Logging/ILogger.h"

namespace Velmora::Segmentation {

// The last configuration, compressed in a file, for the next start. The game goes on without it: what cannot be read
// counts as not there, and what cannot be written is only told to the log.
class SegmentationCache {
public:
    // One that keeps nothing, for platforms without files.
    explicit SegmentationCache(Logging::ILogger& logger) : m_logger(logger) {}

    SegmentationCache(std::filesystem::path file, Logging::ILogger& logger) : m_file(std::move(file)), m_logger(logger) {}

    // Empty when there is none.
    std::string Load() const;
    void Save(std::string_view text) const;
    void Delete() const;

private:
    std::filesystem::path m_file;
    Logging::ILogger& m_logger;
};

}
