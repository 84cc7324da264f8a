#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "Modules/Logging/ILogger.h"

namespace Velmora::Segmentation {

// Keeps the last configuration in a compressed file for the next start.
class SegmentationCache {
public:
    // Creates a cache that stores nothing.
    explicit SegmentationCache(Logging::ILogger& logger) : m_logger(logger) {}

    SegmentationCache(std::filesystem::path file, Logging::ILogger& logger) : m_file(std::move(file)), m_logger(logger) {}

    std::string Load() const;
    void Save(std::string_view text) const;
    void Delete() const;

private:
    static constexpr const char* Tag = "[SegmentationCache]";

    std::filesystem::path m_file;
    Logging::ILogger& m_logger;
};

}
